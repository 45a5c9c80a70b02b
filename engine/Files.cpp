#include "engine/Files.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <mutex>

namespace {
std::mutex filesMutex;
std::string resourceRoot;
std::vector<std::string> folders;

bool isFile(const std::string& path)
{
    std::error_code error;
    return std::filesystem::is_regular_file(path, error);
}

std::string joined(const std::string& folder, const std::string& name)
{
    return folder.empty() || folder.ends_with('/') ? folder + name : folder + "/" + name;
}
}

void Files::setResourceRoot(const std::string& folder)
{
    const std::lock_guard lock(filesMutex);
    resourceRoot = folder;
}

std::vector<std::string> Files::searchPaths()
{
    const std::lock_guard lock(filesMutex);
    return folders;
}

void Files::setSearchPaths(std::vector<std::string> next)
{
    const std::lock_guard lock(filesMutex);
    folders = std::move(next);
}

void Files::addSearchPath(const std::string& folder)
{
    const std::lock_guard lock(filesMutex);
    if (std::find(folders.begin(), folders.end(), folder) == folders.end())
        folders.push_back(folder);
}

bool Files::exists(const std::string& name) { return !fullPath(name).empty(); }

std::string Files::fullPath(const std::string& name)
{
    if (name.empty())
        return "";
    if (name.front() == '/')
        return isFile(name) ? name : "";
    const std::lock_guard lock(filesMutex);
    for (const std::string& folder : folders)
        if (std::string path = joined(folder, name); isFile(path))
            return path;
    std::string path = joined(resourceRoot, name);
    return !resourceRoot.empty() && isFile(path) ? path : "";
}

std::string Files::readText(const std::string& name)
{
    std::ifstream file(fullPath(name), std::ios::binary | std::ios::ate);
    const auto size = file ? static_cast<std::streamoff>(file.tellg()) : 0;
    std::string text(static_cast<size_t>(std::max<std::streamoff>(size, 0)), '\0');
    file.seekg(0).read(text.data(), static_cast<std::streamsize>(text.size()));
    text.resize(static_cast<size_t>(file.gcount()));
    return text;
}
