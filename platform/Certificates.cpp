#include "platform/Certificates.h"

#include <filesystem>
#include <string_view>

#include "engine/Files.h"
#include "engine/Http.h"
#include "engine/Log.h"
#include "platform/PlatformLink.h"

namespace fs = std::filesystem;

namespace {
constexpr const char* kTag = "PlatformLink";
constexpr const char* kFolders[] = {
    "/apex/com.android.conscrypt/cacerts", // From Android 14 on.
    "/system/etc/security/cacerts",
    "/etc/ssl/certs",
};

constexpr std::string_view kHeading = "Gathered on this device\n"; // Outside of any certificate it is a remark.

std::string certificatesIn(const char* folder)
{
    std::string all;
    std::error_code error;
    for (const auto& item : fs::directory_iterator(folder, error))
        if (!item.is_symlink(error)) // Only another name for one.
            all += Files::readText(item.path());
    return all;
}
}

std::string certificatesFile() { return PlatformLink::getFilesPath() + "/certs/aws/cacert.pem"; }

void gatherCertificates()
{
    if (PlatformLink::getFilesPath().empty())
        return;
    const fs::path file = certificatesFile();
    Http::setCertificates(file); // Friends and their pictures.
    const std::string old = Files::readText(file);
    if (!old.empty() && !old.starts_with(kHeading))
        return; // The app brings its own.
    std::string all;
    for (const char* folder : kFolders)
        if (all.empty())
            all = certificatesIn(folder);
    std::error_code error;
    fs::create_directories(file.parent_path(), error);
    if (all.empty() || !Files::replaceText(file, std::string(kHeading) + all))
        log(LogLevel::Error, kTag, "no certificates for %s", file.c_str());
}
