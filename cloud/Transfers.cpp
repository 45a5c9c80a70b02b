#include <algorithm>
#include <condition_variable>
#include <deque>
#include <fstream>
#include <vector>

#include <aws/transfer/TransferManager.h>

#include "cloud/ClientCount.h"
#include "cloud/LocalCloud.h"
#include "engine/Workers.h"

namespace Aws::Utils::Threading {
struct PooledThreadExecutor::Queue {
    std::mutex lock;
    std::condition_variable changed;
    std::deque<std::function<void()>> work;
    size_t idleThreads = 0;
    bool isClosed = false;

    void run()
    {
        std::unique_lock guard(lock);
        while (true) {
            ++idleThreads;
            {
                const Resting resting;
                changed.wait(guard, [this] { return isClosed || !work.empty(); });
            }
            --idleThreads;
            if (work.empty())
                return;
            auto next = std::move(work.front());
            work.pop_front();
            guard.unlock();
            next();
            next = nullptr;
            guard.lock();
        }
    }
};

PooledThreadExecutor::PooledThreadExecutor(size_t poolSize)
    : m_queue(std::make_shared<Queue>())
{
    for (size_t thread = 0; thread < poolSize; ++thread)
        startThread("transfers", [queue = m_queue] { queue->run(); });
    addBusyQuestion("transfers", [weak = std::weak_ptr(m_queue)] {
        const auto queue = weak.lock();
        if (!queue)
            return false;
        const std::lock_guard guard(queue->lock);
        return !queue->work.empty() && queue->idleThreads > 0; // About to be taken.
    });
}

PooledThreadExecutor::~PooledThreadExecutor()
{
    const std::lock_guard guard(m_queue->lock);
    m_queue->isClosed = true;
    m_queue->changed.notify_all();
}

bool PooledThreadExecutor::SubmitToThread(std::function<void()>&& work)
{
    const std::lock_guard guard(m_queue->lock);
    m_queue->work.push_back(std::move(work));
    m_queue->changed.notify_one();
    return true;
}
}

Aws::S3::S3Client::S3Client(const std::shared_ptr<Aws::Auth::AWSCredentialsProvider>& credentials,
    const Aws::Client::ClientConfiguration&, Aws::Client::AWSAuthV4Signer::PayloadSigningPolicy, bool)
    : m_credentials(credentials)
{
    countClient("S3");
    m_credentials->GetAWSCredentials(); // As the real one does. Each call asks again.
}

namespace Aws::Transfer {
std::shared_ptr<TransferManager> TransferManager::Create(const TransferManagerConfiguration& configuration)
{
    return std::shared_ptr<TransferManager>(new TransferManager(configuration));
}

std::shared_ptr<TransferHandle> TransferManager::DownloadFile(
    const Aws::String& bucket, const Aws::String& key, const Aws::String& writeToFile, const DownloadConfiguration&)
{
    auto handle = std::make_shared<TransferHandle>(bucket, key, writeToFile);
    m_configuration.transferExecutor->Submit([self = shared_from_this(), handle] { self->transfer(handle); });
    return handle;
}

void TransferManager::finish(const std::shared_ptr<TransferHandle>& handle, TransferStatus status) const
{
    handle->m_status = status;
    if (m_configuration.transferStatusUpdatedCallback)
        m_configuration.transferStatusUpdatedCallback(this, handle);
}

void TransferManager::transfer(const std::shared_ptr<TransferHandle>& handle) const
{
    try {
        finish(handle, download(handle));
    } catch (const std::exception& error) {
        const Aws::Client::AWSError<Aws::S3::S3Errors> failure(
            error.what(), Aws::Http::HttpResponseCode::BAD_REQUEST, false);
        {
            const std::lock_guard lock(handle->m_errorLock);
            handle->m_lastError = failure;
        }
        handle->m_status = TransferStatus::FAILED;
        if (m_configuration.errorCallback)
            m_configuration.errorCallback(this, handle, failure);
        finish(handle, TransferStatus::FAILED);
    }
}

TransferStatus TransferManager::download(const std::shared_ptr<TransferHandle>& handle) const
{
    const auto cloud = LocalCloud::current();
    if (!cloud)
        throw CloudError("Unable to connect to endpoint");
    if (const auto client = m_configuration.s3Client)
        cloud->checkToken(client->m_credentials->GetAWSCredentials().GetSessionToken().c_str());
    finish(handle, TransferStatus::IN_PROGRESS);
    const std::string key = handle->m_key.c_str();
    return cloud->download(handle->m_bucket.c_str(), key, [&](const std::string& file) {
        std::ifstream source(file, std::ios::binary | std::ios::ate);
        const auto size = static_cast<uint64_t>(source.tellg());
        source.seekg(0);
        handle->m_bytesTotalSize = size;
        std::ofstream target(handle->m_file.c_str(), std::ios::binary | std::ios::trunc);
        if (const auto stop = cloud->downloadStop(key)) {
            copy(handle, source, target, std::min(stop->bytes, size));
            if (stop->kind == LocalCloud::Stop::Cancel)
                return TransferStatus::CANCELED;
            if (stop->kind == LocalCloud::Stop::Fail)
                throw CloudError("The connection was closed");
            if (stop->bytes >= size) { // The SDK may tell an end twice.
                target.flush();
                finish(handle, TransferStatus::COMPLETED);
            }
            cloud->waitForRelease(key);
        }
        copy(handle, source, target, size);
        target.close();
        if (!target)
            throw CloudError("The file can't be written");
        return TransferStatus::COMPLETED;
    });
}

// Goes on to that byte of the whole.
void TransferManager::copy(
    const std::shared_ptr<TransferHandle>& handle, std::istream& source, std::ostream& target, uint64_t end) const
{
    constexpr uint64_t kBlock = 64 * 1024;
    std::vector<char> block(kBlock);
    while (handle->m_bytesTransferred < end) {
        const uint64_t length = std::min(kBlock, end - handle->m_bytesTransferred);
        if (!source.read(block.data(), static_cast<std::streamsize>(length)))
            throw CloudError("The connection was closed");
        if (!target.write(block.data(), static_cast<std::streamsize>(length)))
            throw CloudError("The file can't be written");
        handle->m_bytesTransferred += length;
        if (m_configuration.downloadProgressCallback)
            m_configuration.downloadProgressCallback(this, handle);
    }
}
}
