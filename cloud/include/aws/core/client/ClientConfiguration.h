#pragma once

#include <memory>

#include <aws/core/client/RetryStrategy.h>
#include <aws/core/utils/memory/stl/AWSString.h>

namespace Aws::Http {
enum class Scheme { HTTP, HTTPS };
enum class Version { HTTP_VERSION_1_1, HTTP_VERSION_2TLS };
}

namespace Aws::Client {
struct ClientConfiguration {
    ClientConfiguration(); // Asks the network for the region unless AWS_EC2_METADATA_DISABLED is "true".

    Aws::Http::Scheme scheme = Aws::Http::Scheme::HTTPS;
    Aws::String region = "us-east-1";
    unsigned maxConnections = 25;
    long requestTimeoutMs = 3000;
    long connectTimeoutMs = 1000;
    Aws::String caFile;
    Aws::Http::Version version = Aws::Http::Version::HTTP_VERSION_2TLS;
    std::shared_ptr<RetryStrategy> retryStrategy;
};
}
