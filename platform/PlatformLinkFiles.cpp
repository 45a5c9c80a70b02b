#include "platform/PlatformLink.h"

#include "base/Brand.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "platform/ContentPath.h"
#include "platform/ManagedSide.h"
#include "platform/S3DownloadManager.h"

namespace {
constexpr const char* kTag = "PlatformLink";
}

std::string PlatformLink::getFilesPath()
{
    static ManagedMethod method(kLocalFileManager, "GetFilesPath", "()Ljava/lang/String;");
    PlatformLink& link = *getInstance();
    const std::lock_guard lock(link.m_filesPathLock);
    if (!link.m_filesPath.empty())
        return link.m_filesPath;
    log(LogLevel::Debug, kTag, "============ Get file path");
    const auto answer = method.call({});
    if (!answer)
        return {}; // The next call asks again.
    link.m_filesPath = std::get<std::string>(*answer);
    log(LogLevel::Debug, kTag, "============ Set file path: %s", link.m_filesPath.c_str());
    return link.m_filesPath;
}

std::string PlatformLink::fullPathToFile(const std::string& name)
{
    static ManagedMethod method(kLocalFileManager, "FullPathToFile", "(Ljava/lang/String;)Ljava/lang/String;");
    return method.ask<std::string>({name});
}

std::string PlatformLink::fullPathToResourceFile(const std::string& name) { return name; }

std::string PlatformLink::readFileAtPathInBucket(
    const std::string& bucketWord, const std::string& folder, const std::string& file)
{
    const std::string key = contentKey(folder, file);
    if (staysInFolder(key))
        return Files::readText(getFilesPath() + "/" + bucketWord + "/" + key);
    log(LogLevel::Error, kTag, "No file outside its folder: %s", key.c_str());
    return {};
}

void PlatformLink::unZipFile(const std::string& zipPath, const std::string& destination, uint32_t downloadIndex)
{
    static ManagedMethod method(kLocalFileManager, "UnZipFile", "(Ljava/lang/String;Ljava/lang/String;I)V");
    method.call({zipPath, destination, static_cast<int32_t>(downloadIndex)});
}

uint32_t PlatformLink::downloadFile(const std::string& bucketWord, const std::string& folder, const std::string& file)
{
    return S3DownloadManager::getInstance()->downloadFile(bucketWord, folder, file);
}

uint32_t PlatformLink::downloadFolder(const std::string&, const std::string&) { return 0; }

bool PlatformLink::downloadIsComplete(uint32_t index)
{
    return !index || S3DownloadManager::getInstance()->downloadIsComplete(index);
}

bool PlatformLink::downloadFailed(uint32_t index)
{
    return index && S3DownloadManager::getInstance()->downloadFailed(index);
}

double PlatformLink::downloadPercent(uint32_t index)
{
    return S3DownloadManager::getInstance()->downloadPercent(index);
}

bool PlatformLink::allDownloadsComplete() { return S3DownloadManager::getInstance()->allDownloadsComplete(); }
void PlatformLink::resetDownloads() { S3DownloadManager::getInstance()->resetDownloads(); }
void PlatformLink::cancelDownloads() { S3DownloadManager::getInstance()->cancelDownloads(); }
std::string PlatformLink::derivedBucketName() { return S3DownloadManager::getInstance()->derivedBucketName(kBrand); }
