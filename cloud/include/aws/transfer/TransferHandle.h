#pragma once

#include <atomic>
#include <cstdint>
#include <mutex>

#include <aws/core/client/AWSError.h>
#include <aws/core/utils/memory/stl/AWSString.h>
#include <aws/s3/S3Client.h>

namespace Aws::Transfer {
enum class TransferStatus {
    EXACT_OBJECT_ALREADY_EXISTS,
    NOT_STARTED,
    IN_PROGRESS,
    CANCELED,
    FAILED,
    COMPLETED,
    ABORTED
};

// One transfer. From any thread.
class TransferHandle {
public:
    TransferHandle(Aws::String bucket, Aws::String key, Aws::String file)
        : m_bucket(std::move(bucket))
        , m_key(std::move(key))
        , m_file(std::move(file))
    {
    }
    TransferStatus GetStatus() const { return m_status; }
    const Aws::String& GetKey() const { return m_key; }
    uint64_t GetBytesTransferred() const { return m_bytesTransferred; }
    uint64_t GetBytesTotalSize() const { return m_bytesTotalSize; }
    Aws::Client::AWSError<Aws::S3::S3Errors> GetLastError() const
    {
        const std::lock_guard lock(m_errorLock);
        return m_lastError;
    }

private:
    friend class TransferManager;
    Aws::String m_bucket;
    Aws::String m_key;
    Aws::String m_file;
    std::atomic<TransferStatus> m_status = TransferStatus::NOT_STARTED;
    std::atomic<uint64_t> m_bytesTransferred = 0;
    std::atomic<uint64_t> m_bytesTotalSize = 0;
    mutable std::mutex m_errorLock;
    Aws::Client::AWSError<Aws::S3::S3Errors> m_lastError;
};
}
