#include "desktop/DataFolder.h"

#include <cerrno>
#include <cstring>
#include <filesystem>

#include <fcntl.h>
#include <sys/file.h>
#include <sys/statvfs.h>
#include <unistd.h>

namespace {
constexpr uintmax_t kFirstBytes = 200'000'000; // What the game downloads, packed and unpacked.
constexpr uintmax_t kLaterBytes = 10'000'000;
}

std::string prepareFolder(const std::string& path)
{
    std::error_code error;
    std::filesystem::create_directories(path, error);
    if (error)
        return error.message();
    if (access(path.c_str(), W_OK) != 0)
        return std::strerror(errno);
    const bool isNew = std::filesystem::is_empty(path, error);
    const uintmax_t needed = isNew ? kFirstBytes : kLaterBytes;
    struct statvfs space { }; // The standard library of clang takes a full disk for one of unknown size.
    if (statvfs(path.c_str(), &space) == 0 && space.f_bavail * space.f_frsize < needed)
        return "less than " + std::to_string(needed / 1'000'000) + " MB are free";
    return "";
}

bool lockFolder(const std::string& path)
{
    const int folder = open(path.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC); // Never closed: that would unlock it.
    return flock(folder, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK; // Some file systems know no locks.
}
