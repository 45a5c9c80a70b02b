#pragma once

#include <stdexcept>

// What the service refuses, in its own words.
class CloudError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// No answer has come: the call may have done its work.
class LostAnswer : public CloudError {
public:
    using CloudError::CloudError;
};
