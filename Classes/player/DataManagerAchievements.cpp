#include "player/DataManager.h"

#include "base/Brand.h"
#include "base/ConfigManager.h"
#include "base/MapValue.h"
#include "engine/Log.h"
#include "hud/HUDManager.h"
#include "hud/HUDTabID.h"
#include "platform/PlatformLink.h"

namespace {
constexpr int kTrophyNoteSeconds = 3600;
constexpr int kAchievementNoteSeconds = 82800;

// "Congrats on ..." for a guest, "Sam, congrats on ..." for a player with a name.
std::string addressed(const std::string& firstName, std::string text)
{
    if (firstName.empty() || firstName == "Guest")
        return text;
    text.front() = static_cast<char>(text.front() - 'A' + 'a');
    return firstName + ", " + text;
}
}

void DataManager::loadAchievements(const std::string& fileName)
{
    const ConfigManager config(fileName, "Config", kBrand);
    for (const std::string& slot : config.getKeys("slots"))
        for (int index = 0; index < kAchievementsPerSlot; ++index) {
            const std::string prefix = "slots." + slot + ".achievements." + std::to_string(index) + ".";
            m_achievementDefs[{slot, index}] = {
                .index = index,
                .achid = config.getString(prefix + "achid"),
                .param = config.getString(prefix + "param"),
                .description = config.getString(prefix + "description"),
            };
        }
}

void DataManager::addAchievement(const std::string& slot, int index, int betMultiple)
{
    AchievementResults& results = m_userAchievements[m_uuid];
    const int before = countAchievements(slot, results);
    results[{slot, index}] = betMultiple;
    const bool hasEarnedTrophy
        = before < kAchievementsPerSlot && countAchievements(slot, results) == kAchievementsPerSlot;
    log("addAchievement: %s, %d, %d", slot.c_str(), index, betMultiple);

    const std::string game = PlatformLink::slotDisplayName(slot);
    if (!hasEarnedTrophy)
        return PlatformLink::addOneTimeNotification("AchievementNote",
            addressed(getPlayerFirstName(),
                "Nice work on achievements in " + game + ".  Collect all 9 to get a Trophy and repeat awards!"),
            kAchievementNoteSeconds);

    log("Earned Trophy!");
    HUDManager::getInstance()->queuePopup(HUDTabTrophy, "", "");
    earnTrophy(m_uuid, slot);
    PlatformLink::addGenericNotification(
        addressed(getPlayerFirstName(), "Congrats on earning your trophy for " + game + "! Cha-ching!"),
        kTrophyNoteSeconds);
}

std::vector<AchievementInfo> DataManager::getAchievementsForSlot(
    const std::string& slot, const std::string& achid) const
{
    std::vector<AchievementInfo> matches;
    for (int index = 0; index < kAchievementsPerSlot; ++index) {
        const auto found = m_achievementDefs.find({slot, index});
        if (found != m_achievementDefs.end() && found->second.achid == achid)
            matches.push_back(found->second);
    }
    return matches;
}

AchievementInfo DataManager::getAchievementData(const std::string& slot, int index) const
{
    return valueAt(m_achievementDefs, {slot, index});
}

AchievementResult DataManager::getUserAchievement(const std::string& slot, int index)
{
    const AchievementResults& results = m_userAchievements[m_uuid];
    const auto found = results.find({slot, index});
    if (found == results.end())
        return {.index = index};
    return {.index = index, .earned = true, .value = found->second};
}

int DataManager::countAchievements(const std::string& slot, const AchievementResults& results) const
{
    int count = 0;
    for (int index = 0; index < kAchievementsPerSlot; ++index)
        count += results.contains({slot, index});
    return count;
}

int DataManager::countAchievementsForPlayer(const std::string& slot) const
{
    return countAchievements(slot, getAchievementsForUUID(m_uuid));
}

void DataManager::resetAchievementsForSlot(const std::string& slot)
{
    AchievementResults& results = m_userAchievements[m_uuid];
    for (int index = 0; index < kAchievementsPerSlot; ++index)
        results.erase({slot, index});
}

AchievementResults DataManager::getAchievementsForUUID(const std::string& uuid) const
{
    return valueAt(m_userAchievements, uuid);
}

void DataManager::addAchievementsForUUID(const std::string& uuid, const AchievementResults& results)
{
    m_userAchievements[uuid] = results;
}

bool DataManager::haveAchievementsForUUID(const std::string& uuid) const
{
    log("haveAchievementsForUUID: %s", uuid.c_str());
    return m_userAchievements.contains(uuid);
}

void DataManager::clearAchievementsForUUID(const std::string& uuid)
{
    m_userAchievements.erase(uuid);
    m_trophyData.erase(uuid);
}
