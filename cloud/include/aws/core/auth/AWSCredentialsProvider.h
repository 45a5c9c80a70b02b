#pragma once

#include <utility>

#include <aws/core/utils/memory/stl/AWSString.h>

namespace Aws::Auth {
class AWSCredentials {
public:
    AWSCredentials() = default;
    explicit AWSCredentials(Aws::String sessionToken)
        : m_sessionToken(std::move(sessionToken))
    {
    }
    const Aws::String& GetSessionToken() const { return m_sessionToken; }

private:
    Aws::String m_sessionToken;
};

class AWSCredentialsProvider {
public:
    virtual ~AWSCredentialsProvider() = default;
    virtual AWSCredentials GetAWSCredentials() = 0;
};

class AnonymousAWSCredentialsProvider : public AWSCredentialsProvider {
public:
    AWSCredentials GetAWSCredentials() override { return {}; }
};
}
