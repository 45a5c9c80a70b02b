#include "engine/Files.h"

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <memory>
#include <mutex>

#include <SDL.h>

namespace {
std::mutex filesMutex;
std::string resourceRoot;
std::vector<std::string> folders;

// What ships with the app has no absolute path on a phone: only SDL finds it, in the app's package.
bool isFile(const std::string& path)
{
    if (path.front() != '/') {
        SDL_RWops* file = SDL_RWFromFile(path.c_str(), "rb");
        return file && SDL_RWclose(file) == 0;
    }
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
    return isFile(path) ? path : "";
}

std::string Files::readText(const std::string& name)
{
    size_t size = 0;
    const std::unique_ptr<void, void (*)(void*)> bytes(SDL_LoadFile(fullPath(name).c_str(), &size), SDL_free);
    return bytes ? std::string(static_cast<const char*>(bytes.get()), size) : "";
}

bool Files::replaceText(const std::string& path, const std::string& text)
{
    const std::string fresh = path + ".new";
    std::ofstream file(fresh, std::ios::binary | std::ios::trunc);
    file << text;
    file.close();
    if (file && std::rename(fresh.c_str(), path.c_str()) == 0)
        return true;
    std::remove(fresh.c_str()); // Half a file only takes room.
    return false;
}
