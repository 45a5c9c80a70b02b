#pragma once

#include <cstdint>
#include <functional>
#include <iosfwd>
#include <memory>

#include <aws/core/utils/threading/Executor.h>
#include <aws/transfer/TransferHandle.h>

namespace Aws::Transfer {
class TransferManager;

using DownloadProgressCallback
    = std::function<void(const TransferManager*, const std::shared_ptr<const TransferHandle>&)>;
using TransferStatusUpdatedCallback = DownloadProgressCallback;
using ErrorCallback = std::function<void(const TransferManager*, const std::shared_ptr<const TransferHandle>&,
    const Aws::Client::AWSError<Aws::S3::S3Errors>&)>;

struct DownloadConfiguration { };

struct TransferManagerConfiguration {
    explicit TransferManagerConfiguration(Aws::Utils::Threading::Executor* executor)
        : transferExecutor(executor)
    {
    }

    std::shared_ptr<Aws::S3::S3Client> s3Client;
    Aws::Utils::Threading::Executor* transferExecutor;
    DownloadProgressCallback downloadProgressCallback;
    TransferStatusUpdatedCallback transferStatusUpdatedCallback;
    ErrorCallback errorCallback;
};

// Downloads whole objects into files. All callbacks come from the executor's threads, never from inside DownloadFile.
class TransferManager : public std::enable_shared_from_this<TransferManager> {
public:
    static std::shared_ptr<TransferManager> Create(const TransferManagerConfiguration& configuration);
    std::shared_ptr<TransferHandle> DownloadFile(const Aws::String& bucket, const Aws::String& key,
        const Aws::String& writeToFile, const DownloadConfiguration& configuration = {});

private:
    explicit TransferManager(TransferManagerConfiguration configuration)
        : m_configuration(std::move(configuration))
    {
    }
    void transfer(const std::shared_ptr<TransferHandle>& handle) const;
    TransferStatus download(const std::shared_ptr<TransferHandle>& handle) const;
    void copy(
        const std::shared_ptr<TransferHandle>& handle, std::istream& source, std::ostream& target, uint64_t end) const;
    void finish(const std::shared_ptr<TransferHandle>& handle, TransferStatus status) const;

    TransferManagerConfiguration m_configuration;
};
}
