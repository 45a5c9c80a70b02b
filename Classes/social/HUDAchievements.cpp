#include "social/HUDAchievements.h"

#include "base/Brand.h"
#include "base/ConfigManager.h"
#include "base/NumberFormat.h"
#include "engine/Files.h"
#include "engine/Layout.h"
#include "engine/Log.h"
#include "engine/Panel.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "engine/Text.h"
#include "engine/View.h"
#include "engine/Widget.h"
#include "platform/ContentPath.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "shell/GameApplication.h"
#include "social/SlotTrophyNode.h"
#include "start/ContentDownload.h"
#include "widgets/NodeHelpers.h"
#include "widgets/ProgressMeterNode.h"
#include "widgets/TapOutNode.h"

namespace {
constexpr Vec2 kMiddle {960, 540};
constexpr int kCoinsMeter = 13063;
constexpr float kNameWidth = 500; // Up to the plate's end.
constexpr float kFadeSeconds = 0.25f;
constexpr float kPauseSeconds = 0.25f;
constexpr float kMessageSeconds = 0.25f;
constexpr const char* kMessageKey = "TrophyMessage";

void showText(const std::shared_ptr<Node>& info, const std::string& label, const std::string& text)
{
    const auto found = info->getChildByName<Text>(label);
    if (!found)
        return log(LogLevel::Error, "", "Error: Label %s not found", label.c_str());
    found->setText(text);
    found->setShadow();
    resizeLabel(*found, kNameWidth);
}
}

std::shared_ptr<HUDAchievements> HUDAchievements::create(const std::string& layoutFile, const RoomOwner& owner)
{
    const std::shared_ptr<HUDAchievements> room(new HUDAchievements(owner));
    if (!room->build(layoutFile))
        return nullptr;
    room->fetchOwner();
    ignoreFirstTaps(*room);
    return room;
}

HUDAchievements::~HUDAchievements() { stopMusic(); }

void HUDAchievements::fetchOwner() const
{
    if (m_owner.uuid == DataManager::getInstance()->getPlayerUUID())
        return;
    DataManager::getInstance()->clearAchievementsForUUID(m_owner.uuid); // Of the last visit.
    PlatformLink::getUserAchievements(m_owner.uuid);
    PlatformLink::queryTrophyData(m_owner.uuid);
}

bool HUDAchievements::build(const std::string& layoutFile)
{
    const std::string version = GameApplication::getConfigManager()->getString("trophyRoomVersion");
    m_config = std::make_shared<ConfigManager>("ConfigTrophyRoom_" + version + ".json", "Config", kBrand);
    m_slots = m_config->getKeys("slots");
    m_folder = m_config->getString("achFolder");
    m_firstPlace
        = {static_cast<float>(m_config->getInt("startPosX")), static_cast<float>(m_config->getInt("startPosY"))};
    m_spacing = static_cast<float>(m_config->getInt("spacingX"));
    const std::string roomFolder = m_config->getString("roomFolder");
    if (!staysInFolder(m_folder) || !staysInFolder(roomFolder)) {
        log(LogLevel::Error, "", "trophy room: its folders lead out of the content");
        return false;
    }
    m_basePath = PlatformLink::fullPathToFile(std::string(kBrand) + "/" + m_folder);
    Files::addSearchPath(m_basePath + "/" + roomFolder);
    const auto layout = loadLayout(m_basePath + "/" + roomFolder + "/" + layoutFile);
    if (!layout || !configureRoom(layout))
        return false;
    addChild(layout);
    PlatformLink::muteWithExceptions("HUD");
    m_music = PlatformLink::playSoundFile(
        "HUD", m_basePath + "/TrophyRoom", m_config->getSound("sounds.sound_background"), true);
    scheduleUpdate();
    layout->setOpacity(0);
    layout->runAction(Action::fadeIn(kFadeSeconds));
    return true;
}

bool HUDAchievements::configureRoom(const std::shared_ptr<Node>& layout)
{
    const Size visible = View::get().visibleSize();
    layout->setAnchor({0.5f, 0.5f});
    layout->setPosition(kMiddle);
    if (const auto button = layout->getChildByName<Widget>("button_close")) {
        const Size size = button->contentSize();
        button->setPosition({visible.width / 2 - size.width / 2, visible.height / 2 - size.height / 2});
        button->setHandler([this](Widget&, WidgetEvent event) {
            if (event == WidgetEvent::Ended)
                close();
        });
    }
    m_scrollView = layout->getChildByName<ScrollView>("scroll_trophies");
    if (!m_scrollView || !showOwner(layout))
        return false;
    const float height = m_scrollView->contentSize().height;
    m_scrollView->setContentSize({visible.width, height});
    m_scrollView->setInnerSize({m_spacing * static_cast<float>(m_slots.size()), height});
    m_scrollView->setDirection(ScrollDirection::Horizontal);
    m_scrollView->setSwallowing(false); // The tiles under the finger hear it too.
    return true;
}

bool HUDAchievements::showOwner(const std::shared_ptr<Node>& layout)
{
    const auto panel = layout->getChildByName("panel_block");
    const auto info = panel ? panel->getChildByName("node_info") : nullptr;
    if (!info) {
        log(LogLevel::Error, "", "HUDAchievements: Error: can't find %s", panel ? "info node" : "panel");
        return false;
    }
    showText(info, "label_level", commaString(m_owner.level, true));
    showText(info, "label_coins", commaString(m_owner.credits, true));
    showText(info, "label_name", nameToShow(m_owner.name));
    m_meters.configureLabel(info, "label_coins", kCoinsMeter, SlotMeterFlags::Comma | SlotMeterFlags::Abbreviate);
    m_meters.setMeterValue(kCoinsMeter, m_owner.credits);
    info->setX(View::get().visibleOrigin().x);
    return true;
}

void HUDAchievements::rollupCredits(int64_t from, int64_t to)
{
    m_meters.setMeterValue(kCoinsMeter, from);
    m_meters.rollupMeterValue(kCoinsMeter, to, 0, 0, true, false);
}

void HUDAchievements::rollupIndexedCredits(int64_t from, int64_t to, int row)
{
    m_meters.setMeterValue(kCoinsMeter, from);
    m_meters.rollupMeterValueIndexed(kCoinsMeter, to, row, 0, 0, true);
}

void HUDAchievements::stopMusic() { PlatformLink::stopSoundWithIndex(std::exchange(m_music, 0)); }

void HUDAchievements::close()
{
    stopMusic();
    PlatformLink::unMute();
    m_isCloseRequested = true;
}

void HUDAchievements::stateEngine()
{
    const auto state = static_cast<TrophyRoomState>(m_state.next());
    const bool entered = m_state.stateChanged();
    switch (state) {
    case TrophyRoomState::Init: return setNext(TrophyRoomState::Message);
    case TrophyRoomState::Message: return stateMessage(entered);
    case TrophyRoomState::Pause:
        if (entered)
            m_timer.mark();
        else if (m_timer.waitFor(kPauseSeconds))
            setNext(TrophyRoomState::LoadSlots);
        return;
    case TrophyRoomState::LoadSlots:
        if (entered)
            loadSlots();
        return;
    case TrophyRoomState::Download:
        if (!entered)
            followDownload();
        return;
    case TrophyRoomState::Idle:
        if (entered)
            log("HUDAchievements: IDLE");
        if (m_isCloseRequested)
            setNext(TrophyRoomState::Closing);
        return;
    case TrophyRoomState::Closing:
        closePopup(*this, Action::fadeOut(kFadeSeconds));
        return setNext(TrophyRoomState::Closed);
    case TrophyRoomState::Closed: return;
    }
}

void HUDAchievements::stateMessage(bool entered)
{
    if (entered && PlatformLink::getLocalIntForKey(kMessageKey) > 0)
        return setNext(TrophyRoomState::Pause);
    if (entered)
        return showTrophyMessage();
    if (!m_tapOut->hasTappedOut())
        return;
    hideTrophyMessage();
    setNext(TrophyRoomState::Pause);
}

// Once on each device.
void HUDAchievements::showTrophyMessage()
{
    m_tapOut = TapOutNode::create();
    m_tapOut->setContentSize({1920, 1080});
    addChild(m_tapOut, 100);
    m_tapOut->enable();
    const auto dim = Panel::create(m_tapOut->contentSize());
    dim->setFill({0, 0, 0, 192});
    m_tapOut->addChild(dim);
    const std::string picture = m_config->getString("popupAnnouncement");
    m_announcement = staysInFolder(picture) ? Sprite::create(m_basePath + "/TrophyRoom/" + picture) : nullptr;
    if (!m_announcement)
        return;
    m_announcement->setPosition(kMiddle);
    m_announcement->setScale(0.01f);
    addChild(m_announcement, 101);
    m_announcement->runAction(Action::ease(Ease::BackOut, Action::scaleTo(kMessageSeconds, 1)));
}

void HUDAchievements::hideTrophyMessage()
{
    if (const auto picture = std::exchange(m_announcement, nullptr))
        picture->runAction(Action::sequence(
            {Action::ease(Ease::BackIn, Action::scaleTo(kMessageSeconds, 0.01f)), Action::removeSelf()}));
    std::exchange(m_tapOut, nullptr)->removeFromParent();
    PlatformLink::saveLocalIntForKey(1, kMessageKey);
}

// Tiles.

std::string HUDAchievements::slotSetting(const std::string& slot, const char* key) const
{
    return m_config->getString("slots." + slot + key);
}

bool HUDAchievements::needToDownload(const std::string& slot) const
{
    const ContentFile tile {.versionKey = slot + "AchVersion",
        .version = slotSetting(slot, ".zipVersion"),
        .folder = m_folder + "/" + slot};
    return heldVersion(tile) != tile.version;
}

void HUDAchievements::loadSlots()
{
    // A tile that is there but can't be shown is fetched anew.
    while (m_slotIndex < m_slots.size() && !needToDownload(m_slots[m_slotIndex]) && loadTrophy(m_slots[m_slotIndex]))
        ++m_slotIndex;
    if (m_slotIndex >= m_slots.size())
        return setNext(TrophyRoomState::Idle);
    const std::string& slot = m_slots[m_slotIndex];
    const std::string folder = m_folder + "/" + slot;
    const std::string file = slot + "_" + slotSetting(slot, ".zipVersion") + ".zip";
    log("** Downloading Achievement node file: %s/%s", folder.c_str(), file.c_str());
    m_download = staysInFolder(slot) && staysInFolder(file) ? PlatformLink::downloadFile(kBrand, folder, file) : 0;
    showProgress();
    setNext(TrophyRoomState::Download);
}

void HUDAchievements::followDownload()
{
    if (m_download == 0 || PlatformLink::downloadFailed(m_download))
        return nextSlot();
    if (!PlatformLink::downloadIsComplete(m_download)) {
        if (m_progress)
            m_progress->setProgress(static_cast<float>(PlatformLink::downloadPercent(m_download)));
        return;
    }
    const std::string& slot = m_slots[m_slotIndex];
    if (loadTrophy(slot)) // Else it is fetched anew the next time.
        PlatformLink::setVersionForFile(slotSetting(slot, ".zipVersion"), slot + "AchVersion");
    nextSlot();
}

void HUDAchievements::nextSlot()
{
    hideDownloadProgress();
    ++m_slotIndex;
    setNext(TrophyRoomState::LoadSlots);
}

Vec2 HUDAchievements::slotPlace() const { return m_firstPlace + Vec2 {m_spacing * static_cast<float>(m_slotIndex), 0}; }

bool HUDAchievements::loadTrophy(const std::string& slot)
{
    const std::string file = slotSetting(slot, ".sceneFile");
    if (!staysInFolder(slot) || !staysInFolder(file) || file.empty())
        return false;
    const auto tile = SlotTrophyNode::createtrophy(m_owner.uuid, m_basePath, slot, file, *this);
    if (!tile)
        return false;
    tile->setDownloadFile("D" + file.substr(1));
    tile->setPosition(slotPlace());
    m_scrollView->addChild(tile);
    return true;
}

void HUDAchievements::showProgress()
{
    m_progressNode = loadLayout("GenericMeterNode.csb");
    if (!m_progressNode)
        return;
    m_progressNode->setScale(0.5f);
    m_progressNode->setPosition(slotPlace());
    m_scrollView->addChild(m_progressNode, 10);
    m_progress = ProgressMeterNode::CreateMeter(m_progressNode, 1);
    m_progress->setProgress(0);
}

void HUDAchievements::hideDownloadProgress()
{
    m_progress = nullptr;
    if (const auto node = std::exchange(m_progressNode, nullptr))
        node->removeFromParent();
}
