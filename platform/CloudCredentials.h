#pragma once

#include <memory>

#include <aws/core/auth/AWSCredentialsProvider.h>

// The anonymous identity with which a client signs its requests; each client has its own. The tag is for the SDK.
std::shared_ptr<Aws::Auth::AWSCredentialsProvider> makeCloudCredentials(const char* tag);
