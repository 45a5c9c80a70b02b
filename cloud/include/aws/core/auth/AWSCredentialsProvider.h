#pragma once

namespace Aws::Auth {
class AWSCredentialsProvider {
public:
    virtual ~AWSCredentialsProvider() = default;
};

class AnonymousAWSCredentialsProvider : public AWSCredentialsProvider { };
}
