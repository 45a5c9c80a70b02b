#pragma once

#include <aws/core/utils/DateTime.h>
#include <aws/core/utils/memory/stl/AWSString.h>

namespace Aws::CognitoIdentity::Model {
class Credentials {
public:
    const Aws::String& GetSessionToken() const { return m_sessionToken; }
    void SetSessionToken(const Aws::String& token) { m_sessionToken = token; }
    const Aws::Utils::DateTime& GetExpiration() const { return m_expiration; } // By the service's clock.
    void SetExpiration(const Aws::Utils::DateTime& time) { m_expiration = time; }

private:
    Aws::String m_sessionToken;
    Aws::Utils::DateTime m_expiration;
};

class GetCredentialsForIdentityResult {
public:
    const Credentials& GetCredentials() const { return m_credentials; }
    void SetCredentials(const Credentials& credentials) { m_credentials = credentials; }

private:
    Credentials m_credentials;
};
}
