#include "engine/Http.h"

#include <mutex>

#include <curl/curl.h>

#include "engine/Files.h"
#include "engine/Workers.h"

namespace {
constexpr long kConnectSeconds = 15;
constexpr long kTotalSeconds = 60;

struct Settings {
    std::mutex lock {};
    Http::Responder responder {};
    std::string certificates {};
};
Settings& settings()
{
    static auto* const current = new Settings; // Outlives every worker.
    return *current;
}

size_t append(char* data, size_t size, size_t count, void* body)
{
    auto& bytes = *static_cast<std::vector<uint8_t>*>(body);
    bytes.insert(bytes.end(), data, data + size * count);
    return size * count;
}

std::shared_ptr<const HttpResponse> fetch(
    const std::string& url, const std::string& tag, const std::string& certificates)
{
    static const CURLcode isReady = curl_global_init(CURL_GLOBAL_DEFAULT);
    CURL* handle = isReady == CURLE_OK ? curl_easy_init() : nullptr;
    if (!handle)
        return nullptr;
    auto response = std::make_shared<HttpResponse>();
    response->tag = tag;
    curl_easy_setopt(handle, CURLOPT_URL, url.c_str());
    if (Files::exists(certificates))
        curl_easy_setopt(handle, CURLOPT_CAINFO, certificates.c_str());
    curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "https");
    curl_easy_setopt(handle, CURLOPT_REDIR_PROTOCOLS_STR, "https");
    curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(handle, CURLOPT_MAXREDIRS, 5L);
    curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(handle, CURLOPT_CONNECTTIMEOUT, kConnectSeconds);
    curl_easy_setopt(handle, CURLOPT_TIMEOUT, kTotalSeconds);
    curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, append);
    curl_easy_setopt(handle, CURLOPT_WRITEDATA, &response->body);
    const CURLcode result = curl_easy_perform(handle);
    long status = 0;
    curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
    curl_easy_cleanup(handle);
    response->statusCode = static_cast<int>(status);
    response->hasSucceeded = result == CURLE_OK && status >= 200 && status < 300;
    response->error = result == CURLE_OK ? "" : curl_easy_strerror(result);
    return response;
}
}

void Http::get(const std::string& url, const std::string& tag, Callback callback)
{
    startPooledThread("http " + tag, [url, tag, callback = std::move(callback)]() mutable {
        std::unique_lock lock(settings().lock);
        const auto [answer, certificates] = std::pair(settings().responder, settings().certificates);
        lock.unlock();
        auto response = answer ? answer(url, tag) : fetch(url, tag, certificates);
        post([callback = std::move(callback), response = std::move(response)] { callback(response); });
    });
}

std::string Http::percentEncode(std::string_view text)
{
    constexpr char kDigits[] = "0123456789ABCDEF";
    std::string encoded;
    for (const char character : text) {
        const auto byte = static_cast<unsigned char>(character);
        if ((byte < 128 && std::isalnum(byte)) || std::string_view("-._~").find(character) != std::string_view::npos) {
            encoded += character;
            continue;
        }
        encoded += {'%', kDigits[byte >> 4], kDigits[byte & 15]};
    }
    return encoded;
}

void Http::setResponder(Responder next)
{
    const std::lock_guard lock(settings().lock);
    settings().responder = std::move(next);
}

void Http::setCertificates(const std::string& file)
{
    const std::lock_guard lock(settings().lock);
    settings().certificates = file;
}
