#pragma once

#include <memory>

#include <aws/core/auth/AWSCredentialsProvider.h>
#include <aws/core/client/ClientConfiguration.h>

namespace Aws::Client {
class AWSAuthV4Signer {
public:
    enum class PayloadSigningPolicy { RequestDependent, Always, Never };
};
}

namespace Aws::Transfer {
class TransferManager;
}

namespace Aws::S3 {
enum class S3Errors { UNKNOWN = 100 };

class S3Client {
public:
    S3Client(const std::shared_ptr<Aws::Auth::AWSCredentialsProvider>& credentials,
        const Aws::Client::ClientConfiguration& configuration,
        Aws::Client::AWSAuthV4Signer::PayloadSigningPolicy signPayloads, bool useVirtualAddressing);

private:
    friend class Aws::Transfer::TransferManager;
    std::shared_ptr<Aws::Auth::AWSCredentialsProvider> m_credentials;
};
}
