#pragma once

#include <cstdint>
#include <string>

// A content file as the configuration wants it.
struct ContentFile {
    std::string versionKey {}; // Of the configured and of the recorded version. Empty: there is no such file.
    std::string version {};
    std::string folder {};
    std::string name {};
    std::string title {}; // In the log.
    std::string analyticsName {}; // Empty: its download is not reported.
};

// What was downloaded may be lost or damaged since. Of a zip, only the folder is known.
bool isOnDevice(const ContentFile& file);
std::string heldVersion(const ContentFile& file); // As recorded; "" when what is wanted isn't on the device any more.

// Brings one content file up to date: fetches it when the device holds another version or none that can be read.
// Polled.
class ContentDownload {
public:
    void start(ContentFile file, bool force = false); // With force, the version held does not matter.
    bool takeArrival(); // True once, when the file has arrived.
    bool isRunning() const { return m_index != 0; }
    bool hasFailed() const;
    float fraction() const; // 1 with nothing left to fetch.
    void recordVersion() const;
    void forgetVersion() const; // The next start fetches the file again.
    const ContentFile& file() const { return m_file; }

private:
    ContentFile m_file;
    uint32_t m_index = 0; // The running download's.
};
