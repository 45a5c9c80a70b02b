#include "platform/S3DownloadManager.h"

#include <algorithm>
#include <filesystem>
#include <utility>

#include <aws/core/client/ClientConfiguration.h>
#include <aws/core/utils/memory/AWSMemory.h>
#if __has_include(<aws/core/utils/threading/PooledThreadExecutor.h>)
#include <aws/core/utils/threading/PooledThreadExecutor.h>
#else
#include <aws/core/utils/threading/Executor.h>
#endif
#include <aws/transfer/TransferHandle.h>

#include "base/Brand.h"
#include "base/NumberFormat.h"
#include "engine/Log.h"
#include "engine/Workers.h"
#include "platform/CloudCalls.h"
#include "platform/CloudCredentials.h"
#include "platform/ContentPath.h"
#include "platform/PlatformLink.h"

namespace {
constexpr const char* kTag = "S3DownloadManager";
constexpr size_t kParallelTransfers = 4;

// A client asks for credentials as soon as it is built: here on the engine thread, which can't wait for the cloud.
class TransferCredentials : public Aws::Auth::AWSCredentialsProvider {
public:
    Aws::Auth::AWSCredentials GetAWSCredentials() override
    {
        return isEngineThread() ? Aws::Auth::AWSCredentials() : m_credentials->GetAWSCredentials();
    }

private:
    std::shared_ptr<Aws::Auth::AWSCredentialsProvider> m_credentials = makeCloudCredentials(kTag);
};

bool isZip(const std::string& key) { return fileExtension(std::filesystem::path(key).filename()) == "zip"; }
std::string keyOf(const S3DownloadManager::Handle& handle) { return plain(handle->GetKey()); }
}

// Never destroyed: transfers report as long as the process lives.
S3DownloadManager* S3DownloadManager::getInstance()
{
    static S3DownloadManager* const instance = new S3DownloadManager;
    return instance;
}

S3DownloadManager::S3DownloadManager()
{
    PlatformLink::getFilesPath(); // Known from now on, also to threads that cannot ask.
}

uint32_t S3DownloadManager::downloadFile(
    const std::string& bucketWord, const std::string& folder, const std::string& file)
{
    const std::string key = contentKey(folder, file);
    const bool hasFolder = !PlatformLink::getFilesPath().empty();
    if (!hasFolder || !staysInFolder(key)) {
        log(LogLevel::Error, kTag, "No download %s: %s", hasFolder ? "outside its folder" : "without a files folder",
            key.c_str());
        const std::lock_guard lock(m_tableLock);
        return track({.failed = true});
    }
    const std::string bucket = derivedBucketName(bucketWord);
    const std::string localFile
        = isZip(key) ? getTempDownloadFilename() : PlatformLink::getFilesPath() + "/" + bucketWord + "/" + key;
    std::error_code ignored; // The transfer reports a folder that is missing.
    std::filesystem::create_directories(std::filesystem::path(localFile).parent_path().lexically_normal(), ignored);
    log(LogLevel::Debug, kTag, "Downloading %s from S3 bucket: %s", key.c_str(), bucket.c_str());
    log(LogLevel::Debug, kTag, "Saving file to: %s", localFile.c_str());

    // Held until the download is in the table: its callbacks wait for that.
    const std::lock_guard lock(m_tableLock);
    const Handle handle = getTransferManager()->DownloadFile(forCloud(bucket), forCloud(key), forCloud(localFile));
    return track({.localFile = localFile, .handle = handle});
}

uint32_t S3DownloadManager::track(dstatus download)
{
    download.index = m_nextIndex;
    m_downloads[m_nextIndex] = std::move(download);
    return m_nextIndex++;
}

bool S3DownloadManager::downloadIsComplete(uint32_t index)
{
    std::unique_lock lock(m_tableLock);
    const auto found = m_downloads.find(index);
    if (found == m_downloads.end())
        return true;
    if (!std::exchange(found->second.unzipPending, false))
        return found->second.complete;
    const dstatus download = found->second;
    lock.unlock();
    unZipFile(download);
    lock.lock();
    const auto after = m_downloads.find(index);
    return after == m_downloads.end() || after->second.complete;
}

bool S3DownloadManager::downloadFailed(uint32_t index)
{
    const std::lock_guard lock(m_tableLock);
    const auto found = m_downloads.find(index);
    return found != m_downloads.end() && found->second.failed;
}

float S3DownloadManager::downloadPercent(uint32_t index)
{
    const std::lock_guard lock(m_tableLock);
    const auto found = m_downloads.find(index);
    if (found == m_downloads.end() || !found->second.handle)
        return 0;
    const auto total = static_cast<float>(found->second.handle->GetBytesTotalSize());
    const auto transferred = static_cast<float>(found->second.handle->GetBytesTransferred());
    return total > 0 ? std::clamp(transferred / total, 0.0F, 1.0F) : 0;
}

bool S3DownloadManager::allDownloadsComplete()
{
    const std::lock_guard lock(m_tableLock);
    return std::ranges::all_of(m_downloads, [](const auto& entry) { return entry.second.complete; });
}

void S3DownloadManager::resetDownloads()
{
    const std::lock_guard lock(m_tableLock);
    m_downloads.clear();
}

void S3DownloadManager::setDownloadFailed(uint32_t index)
{
    const std::lock_guard lock(m_tableLock);
    if (const auto found = m_downloads.find(index); found != m_downloads.end())
        found->second.failed = true;
}

void S3DownloadManager::setDownloadComplete(uint32_t index)
{
    const std::lock_guard lock(m_tableLock);
    if (const auto found = m_downloads.find(index); found != m_downloads.end())
        found->second.complete = true;
}

void S3DownloadManager::clearDownload(uint32_t index)
{
    const std::lock_guard lock(m_tableLock);
    if (!m_downloads.erase(index))
        log(LogLevel::Error, kTag, "Failed to find active download for index: %u", index);
}

std::shared_ptr<Aws::S3::S3Client> S3DownloadManager::getS3Client()
{
    return Aws::MakeShared<Aws::S3::S3Client>(kTag, Aws::MakeShared<TransferCredentials>(kTag),
        PlatformLink::getClientConfig(), Aws::Client::AWSAuthV4Signer::PayloadSigningPolicy::Never, true);
}

std::shared_ptr<Aws::Transfer::TransferManager> S3DownloadManager::getTransferManager()
{
    if (m_transferManager)
        return m_transferManager;
    static auto* const executor = new Aws::Utils::Threading::PooledThreadExecutor(kParallelTransfers);
    Aws::Transfer::TransferManagerConfiguration configuration(executor);
    configuration.s3Client = getS3Client();
    configuration.transferStatusUpdatedCallback
        = [this](const Aws::Transfer::TransferManager*, const Handle& handle) { transferStatusUpdated(handle); };
    configuration.errorCallback = [this](const Aws::Transfer::TransferManager*, const Handle& handle,
                                      const auto& error) { downloadError(handle, plain(error.GetMessage())); };
    m_transferManager = Aws::Transfer::TransferManager::Create(configuration);
    return m_transferManager;
}

std::string S3DownloadManager::getTempDownloadFilename()
{
    return PlatformLink::getFilesPath() + "/../download/" + random_string(12) + ".download";
}

void S3DownloadManager::transferStatusUpdated(const Handle& handle)
{
    using Aws::Transfer::TransferStatus;
    if (handle->GetStatus() == TransferStatus::FAILED) // The error callback marks the download.
        log(LogLevel::Error, kTag, "S3 Download error: %s", handle->GetLastError().GetMessage().c_str());
    if (handle->GetStatus() != TransferStatus::COMPLETED)
        return;

    const std::string key = keyOf(handle);
    const std::lock_guard lock(m_tableLock);
    dstatus* const download = findDownload(handle);
    if (isZip(key)) {
        if (download)
            download->unzipPending |= !std::exchange(download->hasArrived, true);
        else
            log(LogLevel::Error, kTag, "Failed to mark active download for unZipping: %s", key.c_str());
    } else if (download) {
        m_downloads.erase(download->index);
    } else {
        log(LogLevel::Error, kTag, "Failed to find active download for: %s", key.c_str());
    }
}

void S3DownloadManager::downloadError(const Handle& handle, const std::string& message)
{
    const std::string key = keyOf(handle);
    log(LogLevel::Error, kTag, "Error during download for %s", key.c_str());
    log(LogLevel::Error, kTag, "Error: %s", message.c_str());
    const std::lock_guard lock(m_tableLock);
    if (dstatus* const download = findDownload(handle))
        download->failed = true;
    else
        log(LogLevel::Error, kTag, "Failed to find download index for: %s", key.c_str());
}

// By the transfer itself, not by its key: one file can be on its way twice.
dstatus* S3DownloadManager::findDownload(const Handle& handle)
{
    const auto found
        = std::ranges::find_if(m_downloads, [&](const auto& entry) { return entry.second.handle == handle; });
    return found == m_downloads.end() ? nullptr : &found->second;
}

void S3DownloadManager::unZipFile(const dstatus& download)
{
    const std::string key = keyOf(download.handle);
    const std::string folder = std::filesystem::path(key).parent_path();
    PlatformLink::unZipFile(
        download.localFile, PlatformLink::getFilesPath() + "/" + contentKey(kBrand, folder), download.index);
}
