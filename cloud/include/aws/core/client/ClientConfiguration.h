#pragma once

#include <aws/core/utils/memory/stl/AWSString.h>

namespace Aws::Http {
enum class Scheme { HTTP, HTTPS };
}

namespace Aws::Client {
struct ClientConfiguration {
    Aws::Http::Scheme scheme = Aws::Http::Scheme::HTTPS;
    Aws::String region = "us-east-1";
    unsigned maxConnections = 25;
    long requestTimeoutMs = 3000;
    long connectTimeoutMs = 1000;
    Aws::String caFile;
};
}
