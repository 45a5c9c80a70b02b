#include "lobby/GamePreviewNode.h"

#include "bank/ZIDManager.h"
#include "engine/Director.h"
#include "engine/Log.h"
#include "engine/Sprite.h"
#include "engine/Touch.h"
#include "hud/HUDManager.h"
#include "lobby/LobbyBaseScene.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "player/GameCredits.h"
#include "widgets/AssetFolder.h"
#include "widgets/TapSound.h"

namespace {
constexpr int kTouchPriority = 30;
constexpr float kTapDistance = 20;
constexpr float kSplashSeconds = 3;
enum Tag { IgnoredTag = 10000, DownloadTag, DownloadAllTag, DownloadSpecTag };

Rect worldBox(const std::shared_ptr<Node>& node) // Badges don't turn.
{
    const Rect box = node->boundingBox();
    const Vec2 low = node->parent()->toWorld(box.origin);
    const Vec2 high = node->parent()->toWorld(box.origin + Vec2 {box.size.width, box.size.height});
    return {low, {high.x - low.x, high.y - low.y}};
}

bool isSeen(const std::shared_ptr<Node>& node) { return node && node->isVisible(); }
}

bool GamePreviewNode::s_isBusy = false;

GamePreviewNode::~GamePreviewNode()
{
    if (m_touchListener)
        TouchDispatcher::get().removeListener(m_touchListener);
}

bool GamePreviewNode::init()
{
    s_isBusy = false;
    return Node::init();
}

bool GamePreviewNode::isLocked() const { return DataManager::getInstance()->getLevel() < m_levelRequired; }

GamePreviewNode::OutOfDate GamePreviewNode::findOutOfDate() const
{
    const auto isOld = [](const ContentFile& file) { return heldVersion(file) != file.version; };
    return {.art = isOld(m_content.art), .specs = isOld(m_content.specs), .sounds = isOld(m_content.sounds)};
}

void GamePreviewNode::addEvents()
{
    m_touchListener = TouchListener::create(true);
    m_touchListener->onBegan = [this](const Touch& touch) {
        m_isTapPending = claimsTouch(touch.location);
        return m_isTapPending;
    };
    m_touchListener->onMoved = [this](const Touch& touch) {
        if (touch.startLocation.distance(touch.location) > kTapDistance)
            m_isTapPending = false;
    };
    m_touchListener->onEnded = [this](const Touch& touch) {
        if (m_isTapPending)
            touchEvent(touch.location);
    };
    TouchDispatcher::get().addListener(m_touchListener, kTouchPriority);
}

// Badges may stick out of the tile.
bool GamePreviewNode::claimsTouch(Vec2 location) const
{
    if (!isShown())
        return false;
    if (Rect {{0, 0}, contentSize()}.contains(toLocal(location)))
        return true;
    return isOnBadge(location);
}

// The grey outline stands in the hidden trophy's place and opens the same.
bool GamePreviewNode::isOnBadge(Vec2 location) const
{
    return isSeen(m_trophyNode)
        && ((m_trophy && worldBox(m_trophy).contains(location))
            || (isSeen(m_medal) && worldBox(m_medal).contains(location)));
}

void GamePreviewNode::touchEvent(Vec2 location)
{
    if (!isIn(State::Ready) || s_isBusy)
        return;
    if (isOnBadge(location)) {
        const DataManager& data = *DataManager::getInstance();
        PlatformLink::analyticsUI("Achievements", "Lobby");
        return HUDManager::getInstance()->showAchievements(
            data.getPlayerUUID(), data.getName(), data.getLevel(), data.getCredits());
    }
    if (isLocked())
        return;
    expectTapSound();
    const OutOfDate parts = findOutOfDate();
    if (!parts.any())
        return launch();
    startDownloads(parts);
    PlatformLink::analyticsUI("Download" + m_gameName, "Lobby");
}

void GamePreviewNode::launch()
{
    s_isBusy = true; // Until the next lobby.
    HUDManager::getInstance()->lockScreen(); // An impatient tap would open something under the splash.
    if (const auto lobby = m_lobby.lock()) {
        lobby->stopBackgroundSound();
        lobby->stopRandomSounds();
        lobby->saveScrollPosition();
    }
    playStinger();
    showSplash();
    PlatformLink::disableSounds();
    markCreditsAtStart();
    launchGame();
    PlatformLink::analyticsUI(m_gameName, "Lobby");
}

void GamePreviewNode::playStinger()
{
    if (!m_stinger.main.empty())
        PlatformLink::playSoundFile("Reels", assetFolder(m_sceneFolder), m_stinger, false);
}

void GamePreviewNode::showSplash()
{
    const auto lobby = m_lobby.lock();
    if (m_splash.empty() || !lobby)
        return;
    const auto splash = Sprite::create(assetFolder(m_sceneFolder) + "/" + m_splash);
    if (!splash)
        return;
    splash->setPosition({960, 540});
    lobby->getModalLayer()->addChild(splash);
}

void GamePreviewNode::launchAfterSplash(Transition transition)
{
    // Meanwhile an error or a new day's welcome may have replaced the lobby.
    const auto launch = [transition, lobby = std::weak_ptr(Director::get().shownScene()), game = m_gameName,
                            scene = m_sceneTemplate, folder = m_sceneFolder, specs = m_specsFile, content = m_content] {
        if (lobby.lock() == Director::get().shownScene())
            transition(game, scene, folder, specs, [content] { content.forgetVersions(); });
    };
    callAfter(kSplashSeconds, launch);
}

void GamePreviewNode::buttonListener(Widget& sender, WidgetEvent event)
{
    if (event != WidgetEvent::Ended || s_isBusy)
        return;
    switch (sender.tag()) {
    case IgnoredTag: return;
    case DownloadTag:
        if (const OutOfDate parts = findOutOfDate(); parts.any())
            return startDownloads(parts);
        return hideDownloadButton();
    case DownloadAllTag: return startDownloads({.art = true, .specs = true, .sounds = true});
    case DownloadSpecTag:
        if (const auto lobby = m_lobby.lock()) {
            s_isBusy = true;
            monitorDownload(lobby->downloadSpec(m_gameName), 0, 0);
        }
        return;
    default: log(LogLevel::Error, "", "ERROR: unknown button tag: %d", sender.tag());
    }
}

void GamePreviewNode::configureDownloadButton(const std::shared_ptr<Node>& layout)
{
    m_downloadButton = layout->getChildByName<Widget>("button_download");
    if (!m_downloadButton)
        return;
    m_downloadButton->setVisible(false);
    m_downloadButton->setTag(DownloadTag);
    if (!m_isDisplayOnly)
        m_downloadButton->setHandler(
            whileAlive([this](Widget& sender, WidgetEvent event) { buttonListener(sender, event); }));
}

void GamePreviewNode::setActionState()
{
    log("Game: %s, local version: %s, cloud version: %s", m_gameName.c_str(),
        PlatformLink::getVersionForFile(m_content.art.versionKey).c_str(), m_content.art.version.c_str());
    if (isLocked()) {
        showLock();
        hideTrophy();
        hideDownloadButton();
        hideZID();
    } else if (findOutOfDate().any()) {
        if (m_artDownload == 0 && m_soundDownload == 0 && m_specDownload == 0)
            showDownloadButton();
        hideLock();
        hideZID();
        hideTrophy();
    } else {
        hideDownloadButton();
        hideLock();
        showZID();
        showTrophy();
    }
}

void GamePreviewNode::refreshPreview() { setActionState(); }

void GamePreviewNode::stateEngine()
{
    m_state.next();
    if (isIn(State::Init))
        return setNext(State::Ready);
    if (isSeen(m_lock) && !isLocked()) // A level-up may come while the lobby is open.
        refreshPreview();
    if (m_hasBank && ZIDManager::getInstance()->getZIDLiveData(m_gameName).needsDisplay)
        showBankValues(); // It may be paid, and start anew, while the lobby is open.
    if (!isIn(State::Downloading))
        return;
    if (m_state.stateChanged())
        showDownloadProgress();
    else
        followDownloads();
}
