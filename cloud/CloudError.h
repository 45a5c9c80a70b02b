#pragma once

#include <stdexcept>

// What the service refuses, in its own words.
class CloudError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};
