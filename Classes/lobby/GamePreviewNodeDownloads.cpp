// How a tile brings its game to the device, and follows the downloads.
#include "lobby/GamePreviewNode.h"

#include <algorithm>

#include "engine/Layout.h"
#include "engine/Log.h"
#include "lobby/LobbyBaseScene.h"
#include "platform/PlatformLink.h"
#include "widgets/ProgressMeterNode.h"

namespace {
constexpr double kArtShare = 0.75;
constexpr double kSoundShare = 0.2;
constexpr double kSpecShare = 0.05;
constexpr int kMeterZ = 10;

double shareOf(uint32_t download) { return download == 0 ? 1 : PlatformLink::downloadPercent(download); }
}

void GamePreviewNode::startDownloads(OutOfDate parts)
{
    const auto lobby = m_lobby.lock();
    if (!lobby)
        return;
    s_isBusy = true;
    const uint32_t spec = parts.specs ? lobby->downloadSpec(m_gameName) : 0;
    const uint32_t sounds = parts.sounds ? lobby->downloadSound(m_gameName) : 0;
    const uint32_t art = parts.art ? lobby->downloadGame(m_gameName) : 0;
    monitorDownload(spec, sounds, art);
    hideDownloadButton();
}

void GamePreviewNode::monitorDownload(uint32_t spec, uint32_t sounds, uint32_t art)
{
    m_artDownload = art;
    m_soundDownload = sounds;
    m_specDownload = spec;
    log("monitorDownload: %u, %u, %u", art, sounds, spec);
    if (art != 0 || sounds != 0 || spec != 0)
        setNext(State::Downloading);
}

void GamePreviewNode::followDownloads()
{
    updateProgress(static_cast<float>(kArtShare * shareOf(m_artDownload) + kSoundShare * shareOf(m_soundDownload)
        + kSpecShare * shareOf(m_specDownload)));
    const uint32_t downloads[] = {m_artDownload, m_soundDownload, m_specDownload};
    // Asking also starts the unpacking: in this order, one after the other.
    if (std::all_of(std::begin(downloads), std::end(downloads), PlatformLink::downloadIsComplete)) {
        log("Game download complete (%u, %u, %u)", m_artDownload, m_soundDownload, m_specDownload);
        endDownloads();
        return updateLocalVersion();
    }
    if (std::any_of(std::begin(downloads), std::end(downloads), PlatformLink::downloadFailed)) {
        log(LogLevel::Warning, "", "Warning: Game download failed.");
        endDownloads();
        refreshPreview();
    }
}

void GamePreviewNode::endDownloads()
{
    hideDownloadProgress();
    m_artDownload = m_soundDownload = m_specDownload = 0;
    s_isBusy = false;
    setNext(State::Ready);
}

void GamePreviewNode::updateLocalVersion()
{
    for (const ContentFile* file : {&m_content.specs, &m_content.sounds, &m_content.art})
        PlatformLink::setVersionForFile(file->version, file->versionKey);
    refreshPreview();
}

void GamePreviewNode::showDownloadProgress()
{
    hideDownloadProgress();
    m_shownProgress = 0;
    m_progressNode = loadLayout("GenericMeterNode.csb");
    if (!m_progressNode)
        return;
    const auto place
        = m_downloadButton ? m_downloadButton->parent() : std::static_pointer_cast<Node>(shared_from_this());
    m_progressNode->setPosition(m_downloadButton ? m_downloadButton->position() : Vec2 {200, -50});
    place->addChild(m_progressNode, kMeterZ);
    m_progressMeter = ProgressMeterNode::CreateMeter(m_progressNode, 1);
    m_progressMeter->setProgress(0);
}

void GamePreviewNode::updateProgress(float fraction)
{
    if (fraction <= m_shownProgress)
        return;
    m_shownProgress = fraction;
    if (m_progressMeter)
        m_progressMeter->setProgress(fraction);
}

void GamePreviewNode::hideDownloadProgress()
{
    if (const auto node = std::exchange(m_progressNode, nullptr))
        node->removeFromParent();
    m_progressMeter = nullptr;
}
