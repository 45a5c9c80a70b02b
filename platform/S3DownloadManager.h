#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <mutex>
#include <string>

#include <aws/s3/S3Client.h>
#include <aws/transfer/TransferManager.h>

// One tracked download.
struct dstatus {
    uint32_t index = 0;
    bool failed = false;
    bool complete = false;
    bool hasArrived = false; // As a zip. The SDK may tell it twice of one that came in parts.
    bool unzipPending = false; // Nobody has asked for its unpacking yet.
    std::string localFile {};
    std::shared_ptr<const Aws::Transfer::TransferHandle> handle {};
};

// Fetches content files from the cloud's storage and has zips unpacked.
// Polled from the engine thread; transfers and the managed unzipper report from threads of their own.
class S3DownloadManager {
public:
    using Handle = std::shared_ptr<const Aws::Transfer::TransferHandle>;
    static S3DownloadManager* getInstance();

    uint32_t downloadFile(const std::string& bucketWord, const std::string& folder, const std::string& file);
    bool downloadIsComplete(uint32_t index); // Starts the unpacking of a zip that has arrived.
    bool downloadFailed(uint32_t index);
    float downloadPercent(uint32_t index); // 0 to 1; 0 again when finished.
    bool allDownloadsComplete();
    void resetDownloads(); // Running transfers go on, unseen.
    void cancelDownloads() { resetDownloads(); }

    void setDownloadFailed(uint32_t index);
    void setDownloadComplete(uint32_t index);
    void clearDownload(uint32_t index); // From then on it counts as complete.
    std::string derivedBucketName(const std::string& bucketWord) const { return "qvd-" + bucketWord; }

private:
    S3DownloadManager();
    uint32_t track(dstatus download); // With the lock held. Its index.
    std::shared_ptr<Aws::S3::S3Client> getS3Client();
    std::shared_ptr<Aws::Transfer::TransferManager> getTransferManager(); // With the lock held.
    std::string getTempDownloadFilename();
    void transferStatusUpdated(const Handle& handle);
    void downloadError(const Handle& handle, const std::string& message);
    dstatus* findDownload(const Handle& handle); // With the lock held; null when forgotten.
    void unZipFile(const dstatus& download);

    std::mutex m_tableLock; // Guards all below. Never held around managed calls: they may report back at once.
    std::map<uint32_t, dstatus> m_downloads;
    std::shared_ptr<Aws::Transfer::TransferManager> m_transferManager;
    uint32_t m_nextIndex = 1;
};
