#include "social/SlotTrophyNode.h"

#include <algorithm>
#include <cmath>

#include "engine/Files.h"
#include "engine/Layout.h"
#include "engine/Log.h"
#include "engine/Text.h"
#include "engine/Timeline.h"
#include "engine/Touch.h"
#include "hud/HUDManager.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "shell/GameApplication.h"
#include "social/AchCollectTimer.h"
#include "social/AchDetailNode.h"
#include "social/HUDAchievements.h"

namespace {
constexpr float kPollSeconds = 0.25f;
constexpr float kSmallTrophy = 0.3f;
constexpr float kSmallestScale = 0.25f;
constexpr float kLargestSize = 2'000'000;
constexpr float kScalePerTenfold = 0.119028158f; // From 0.25 to 1 over all sizes.
constexpr float kTapDistance = 20; // Further, the room is being scrolled.

enum State : uint32_t { Start, WaitingForData, Show, Shown };

float trophyScale(float size)
{
    if (size <= 0)
        return kSmallestScale;
    return std::min(std::log10(std::min(size, kLargestSize)) * kScalePerTenfold + kSmallestScale, 1.0f);
}
}

SlotTrophyNode::SlotTrophyNode(std::string ownerUUID, std::string slot, HUDAchievements& room)
    : m_owner(std::move(ownerUUID))
    , m_slot(std::move(slot))
    , m_room(room)
    , m_collectionLimit(DataManager::getInstance()->getTrophyCollectionsMax()
          + DataManager::getInstance()->getPlayerVIPTrophyCollectionBonus())
    , m_isOwn(m_owner == DataManager::getInstance()->getPlayerUUID())
{
}

std::shared_ptr<SlotTrophyNode> SlotTrophyNode::createtrophy(const std::string& ownerUUID, const std::string& basePath,
    const std::string& slot, const std::string& sceneFile, HUDAchievements& room)
{
    const std::shared_ptr<SlotTrophyNode> tile(new SlotTrophyNode(ownerUUID, slot, room));
    return tile->build(basePath + "/" + slot, sceneFile) ? tile : nullptr;
}

bool SlotTrophyNode::build(const std::string& folder, const std::string& sceneFile)
{
    Files::addSearchPath(folder);
    const std::string file = folder + "/" + sceneFile;
    m_root = loadLayout(file);
    if (!m_root)
        return false;
    m_timeline = Timeline::create(file);
    if (m_timeline) {
        m_timeline->pauseAt(0);
        m_root->runAction(m_timeline);
    }
    configureScene();
    addEvents();
    addChild(m_root);
    scheduleUpdate();
    return true;
}

void SlotTrophyNode::show(const char* name, bool isVisible) const
{
    if (const auto node = part(name))
        node->setVisible(isVisible);
}

void SlotTrophyNode::showText(const char* name, const std::string& text) const
{
    if (const auto label = m_root->getChildByName<Text>(name))
        label->setText(text);
}

void SlotTrophyNode::configureScene()
{
    for (const char* name :
        {"frame_timer", "label_clock", "button_collect", "glow", "achievement_medal", "ach_open", "label_open"})
        show(name, false);
    showText("label_earned", "");
    clearTrophy();
}

// As before anything was achieved.
void SlotTrophyNode::clearTrophy()
{
    for (int i = 1; i <= kAchievementsPerSlot; ++i)
        show(("ach_" + std::to_string(i)).c_str(), false);
    for (const char* name : {"ach_complete", "ach_trophy", "ach_frame_lights", "label_trophy", "label_collected"})
        show(name, false);
    showText("label_trophy", "");
    if (const auto trophy = part("ach_trophy"))
        trophy->setScale(kSmallTrophy);
    if (m_timeline)
        m_timeline->pauseAt(0);
}

void SlotTrophyNode::stateEngine()
{
    const DataManager& data = *DataManager::getInstance();
    switch (m_state.next()) {
    case Start: return m_state.setNext(WaitingForData);
    case WaitingForData:
        if (!m_state.stateChanged() && !m_timer.waitFor(kPollSeconds))
            return;
        m_timer.mark();
        if (data.haveAchievementsForUUID(m_owner) && data.haveTrophyDataForUUID(m_owner))
            m_state.setNext(Show);
        return;
    case Show:
        configureAchievements();
        updateLabels();
        return m_state.setNext(Shown);
    default: return;
    }
}

void SlotTrophyNode::configureAchievements()
{
    const AchievementResults results = DataManager::getInstance()->getAchievementsForUUID(m_owner);
    float total = 0;
    int count = 0;
    for (int i = 0; i < kAchievementsPerSlot; ++i) {
        const auto result = results.find({m_slot, i});
        show(("ach_" + std::to_string(i + 1)).c_str(), result != results.end());
        if (result == results.end())
            continue;
        total += static_cast<float>(result->second);
        ++count;
    }
    if (count == kAchievementsPerSlot)
        showTrophy(static_cast<int>(total));
    else
        inviteToTrophy();
}

void SlotTrophyNode::inviteToTrophy()
{
    show("ach_open", true);
    show("label_open", m_isOwn);
}

void SlotTrophyNode::showTrophy(int total)
{
    DataManager& data = *DataManager::getInstance();
    if (data.getTrophyCount(m_owner, m_slot) == 0)
        data.earnTrophy(m_owner, m_slot);
    for (const char* name : {"ach_complete", "ach_frame_lights", "ach_trophy", "label_trophy"})
        show(name, true);
    if (m_timeline)
        m_timeline->play();
    if (const auto trophy = part("ach_trophy"))
        trophy->setScale(trophyScale(static_cast<float>(total) / kAchievementsPerSlot));
    if (const auto label = m_root->getChildByName<Text>("label_trophy")) {
        label->setOutline({255, 255, 255, 255}, 3);
        label->setText(std::to_string(total));
    }
    if (!m_isOwn)
        return;
    show("label_collected", true);
    show("frame_timer", true);
    show("label_clock", true);
    m_collectTimer = AchCollectTimer::createNameRoot(m_slot, total, m_root, m_room, *this);
    if (m_collectTimer)
        m_root->addChild(m_collectTimer);
}

void SlotTrophyNode::updateLabels()
{
    DataManager& data = *DataManager::getInstance();
    showText("label_collected",
        std::to_string(data.getTrophyCollections(m_owner, m_slot)) + "/" + std::to_string(m_collectionLimit)
            + " Collected");
    const int earned = data.getTrophyCount(m_owner, m_slot);
    if (earned < 1)
        return;
    show("achievement_medal", true);
    showText("label_earned", std::to_string(earned));
}

bool SlotTrophyNode::hasPaidAll() const
{
    return DataManager::getInstance()->getTrophyCollections(m_owner, m_slot) >= m_collectionLimit;
}

// The player may leave while the award still counts up: what ends a trophy is done with its payment.
void SlotTrophyNode::collecting()
{
    DataManager& data = *DataManager::getInstance();
    data.collectTrophy(m_owner, m_slot);
    updateLabels();
    if (!hasPaidAll())
        return;
    PlatformLink::resetAchievements(m_owner, m_slot);
    data.resetAchievementsForSlot(m_slot);
}

void SlotTrophyNode::collected()
{
    if (!hasPaidAll())
        return;
    clearTrophy();
    for (const char* name : {"frame_timer", "label_clock", "glow"})
        show(name, false);
    inviteToTrophy();
    if (const auto timer = std::exchange(m_collectTimer, nullptr)) // Which is calling: it must outlive this.
        timer->runAction(Action::removeSelf());
}

// Beside the room's scrolling, which a moving finger means.
void SlotTrophyNode::addEvents()
{
    m_touches = TouchListener::create();
    const auto isTapped = std::make_shared<bool>(false);
    m_touches->onBegan = [this, isTapped](const Touch& touch) {
        const auto background = part("ach_background");
        *isTapped = background && background->boundingBox().contains(m_root->toLocal(touch.location));
        return *isTapped;
    };
    m_touches->onMoved = [isTapped](const Touch& touch) {
        const Vec2 way = touch.location - touch.startLocation;
        *isTapped = *isTapped && std::hypot(way.x, way.y) <= kTapDistance;
    };
    m_touches->onEnded = [this, isTapped](const Touch&) {
        if (*isTapped && !m_room.isClosing()) // Of two thumbs, the other one may be on its close button.
            showDetails();
    };
    addTouchListener(m_touches);
}

void SlotTrophyNode::showDetails()
{
    log("SlotTrophyNode: touched: %s", m_slot.c_str());
    PlatformLink::analyticsUI("TrophyDetails", "TrophyRoom");
    GameApplication::purgeTextures();
    const std::string file = m_detailFile.empty() ? "D_" + m_slot + "_Node.csb" : m_detailFile;
    const auto detail = AchDetailNode::createdetail(m_owner, m_slot, file);
    if (!detail)
        return;
    detail->setPosition({960, 540});
    HUDManager::getInstance()->getHUDNode()->addChild(detail, 110);
}
