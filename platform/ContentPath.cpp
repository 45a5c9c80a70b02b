#include "platform/ContentPath.h"

#include <algorithm>
#include <filesystem>

std::string contentKey(const std::string& folder, const std::string& file)
{
    return folder.empty() ? file : folder + "/" + file;
}

bool staysInFolder(const std::string& relativePath)
{
    const std::filesystem::path path(relativePath);
    return !path.is_absolute() && std::ranges::find(path, "..") == path.end();
}
