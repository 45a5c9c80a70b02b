#include "start/ContentDownload.h"

#include <filesystem>
#include <utility>

#include "base/Brand.h"
#include "base/ConfigManager.h"
#include "engine/Log.h"
#include "platform/PlatformLink.h"

bool isOnDevice(const ContentFile& file)
{
    if (file.name.ends_with(".json"))
        return ConfigManager(file.name, file.folder, kBrand).getStatus() == ConfigStatus::Ready;
    std::error_code ignored;
    return std::filesystem::is_directory(PlatformLink::getFilesPath() + "/" + kBrand + "/" + file.folder, ignored);
}

std::string heldVersion(const ContentFile& file)
{
    const std::string recorded = PlatformLink::getVersionForFile(file.versionKey);
    const bool isLost = !recorded.empty() && recorded == file.version && !isOnDevice(file);
    return isLost ? "" : recorded;
}

void ContentDownload::start(ContentFile file, bool force)
{
    m_file = std::move(file);
    m_index = 0;
    if (m_file.versionKey.empty())
        return;
    const std::string held = heldVersion(m_file);
    if (!force && held == m_file.version)
        return;
    log("%s version %s is out of date.  Downloading version %s.", m_file.title.c_str(), held.c_str(),
        m_file.version.c_str());
    if (!m_file.analyticsName.empty())
        PlatformLink::analyticsDownload(m_file.analyticsName);
    m_index = PlatformLink::downloadFile(kBrand, m_file.folder, m_file.name);
}

bool ContentDownload::takeArrival()
{
    if (!isRunning() || !PlatformLink::downloadIsComplete(m_index))
        return false;
    m_index = 0;
    return true;
}

bool ContentDownload::hasFailed() const { return PlatformLink::downloadFailed(m_index); }

float ContentDownload::fraction() const
{
    return isRunning() ? static_cast<float>(PlatformLink::downloadPercent(m_index)) : 1;
}

void ContentDownload::recordVersion() const
{
    if (!m_file.versionKey.empty())
        PlatformLink::setVersionForFile(m_file.version, m_file.versionKey);
}

void ContentDownload::forgetVersion() const
{
    if (!m_file.versionKey.empty())
        PlatformLink::setVersionForFile("", m_file.versionKey);
}
