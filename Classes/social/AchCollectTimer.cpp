#include "social/AchCollectTimer.h"

#include <algorithm>

#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "social/HUDAchievements.h"
#include "social/SlotTrophyNode.h"

namespace {
constexpr int kRollupRow = 4;
}

AchCollectTimer::AchCollectTimer(
    const std::string& slot, int total, const std::shared_ptr<Node>& root, HUDAchievements& room, SlotTrophyNode& tile)
    : m_root(root)
    , m_room(room)
    , m_tile(tile)
    , m_slot(slot)
    , m_total(total)
{
}

std::shared_ptr<AchCollectTimer> AchCollectTimer::createNameRoot(
    const std::string& slot, int total, const std::shared_ptr<Node>& root, HUDAchievements& room, SlotTrophyNode& tile)
{
    const std::shared_ptr<AchCollectTimer> timer(new AchCollectTimer(slot, total, root, room, tile));
    return timer->setupTimer(slot + "AchTimer") ? timer : nullptr;
}

bool AchCollectTimer::loadScene()
{
    const auto root = m_root.lock();
    return root && configureTimer(root);
}

bool AchCollectTimer::configureTimer(const std::shared_ptr<Node>& layout)
{
    // The room mutes all sounds but the HUD's.
    bindTimer(layout, {.button = "button_collect", .label = "label_clock", .soundGroup = "HUD"});
    m_count = PlatformLink::getSyncIntForKey(countKey());
    computeTimerDuration();
    return true;
}

void AchCollectTimer::computeTimerDuration()
{
    const DataManager& data = *DataManager::getInstance();
    const int64_t minutes = data.getTrophyTimerStart() + m_count * data.getTrophyTimerIncrement();
    m_seconds = std::min(minutes, data.getTrophyTimerMax()) * 60;
}

void AchCollectTimer::doTask()
{
    DataManager& data = *DataManager::getInstance();
    const int64_t award = data.computeTrophyAward(m_total);
    m_tile.collecting();
    countUp(award, kRollupRow);
    const int64_t credits = data.getCredits();
    m_room.rollupIndexedCredits(credits, credits + award, kRollupRow);
    data.addCredits(0, 0, award, 0, "Trophy", true);
    PlatformLink::analyticsSource("Trophy", award);
    ++m_count;
    PlatformLink::analyticsCollectTrophy(m_slot, award, m_total, m_count);
    PlatformLink::saveSyncIntForKey(m_count, countKey());
    PlatformLink::syncDataNow(); // The player's other devices wait as long.
    computeTimerDuration();
}

void AchCollectTimer::clearTask() { m_tile.collected(); }

bool AchCollectTimer::haveMoreUses()
{
    DataManager& data = *DataManager::getInstance();
    return data.getTrophyCollections(data.getPlayerUUID(), m_slot) < data.getTrophyTimerMax();
}
