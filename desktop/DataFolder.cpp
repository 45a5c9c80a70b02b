#include "desktop/FolderLock.h"

#include <cerrno>

#include <fcntl.h>
#include <sys/file.h>

bool lockFolder(const std::string& path)
{
    const int folder = open(path.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC); // Never closed: that would unlock it.
    return flock(folder, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK; // Some file systems know no locks.
}
