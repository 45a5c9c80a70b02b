#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

struct HttpResponse {
    int statusCode = 0;
    bool hasSucceeded = false;
    std::string error {};
    std::string tag {};
    std::vector<uint8_t> body {};

    std::string text() const { return {body.begin(), body.end()}; }
};

namespace Http {
using Callback = std::function<void(const std::shared_ptr<const HttpResponse>& response)>; // The response may be null.

// One answer each, on the engine thread, never inline; a time-out is a failed answer. From any thread.
// The address may carry secrets: it is never logged.
void get(const std::string& url, const std::string& tag, Callback callback);
std::string percentEncode(std::string_view text);

// Answers the requests in the network's place, on a worker thread; null brings the network back.
using Responder = std::function<std::shared_ptr<const HttpResponse>(const std::string& url, const std::string& tag)>;
void setResponder(Responder responder);
// A file with those who vouch for servers. Without it the system's own are asked, which phones keep elsewhere.
void setCertificates(const std::string& file);
}
