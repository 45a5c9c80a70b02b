// The rules that decide which of a slot's nine achievements the player has just earned.
#include "hud/HUDManager.h"

#include <charconv>

#include "base/NumberFormat.h"
#include "engine/Log.h"
#include "engine/Sprite.h"
#include "hud/HUDTabID.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "rules/SymbolName.h"
#include "social/HUDAchievements.h"
#include "widgets/NodeHelpers.h"

namespace {
bool reaches(int64_t value, const AchievementInfo& achievement)
{
    const std::string& text = achievement.param;
    const size_t start = std::min(text.find_first_not_of(" \t"), text.size());
    const char* const digits = text.data() + start + (text[start] == '+' ? 1 : 0);
    int64_t threshold = 0;
    if (std::from_chars(digits, text.data() + text.size(), threshold).ec == std::errc {})
        return value >= threshold;
    log(LogLevel::Warning, "", "achievement %s %d: \"%s\" is no number, never met", achievement.achid.c_str(),
        achievement.index, text.c_str());
    return false;
}

bool isNamed(const std::string& name, const AchievementInfo& achievement)
{
    return achievement.param.empty() || achievement.param == name;
}

// Every symbol of the line but the wilds is one of the list, and there is at least one.
bool isMadeOf(const std::vector<std::string>& line, const std::vector<std::string>& list)
{
    bool isFound = false;
    for (const std::string& symbol : line) {
        const std::string name = symbol.substr(0, symbol.find('_'));
        if (name.starts_with('W'))
            continue;
        if (std::find(list.begin(), list.end(), name) == list.end())
            return false;
        isFound = true;
    }
    return isFound;
}
}

template <class Condition>
void HUDManager::checkAchievement(const std::string& slot, const char* kind, int betMultiple, const Condition& isMet)
{
    DataManager& data = *DataManager::getInstance();
    for (const AchievementInfo& achievement : data.getAchievementsForSlot(slot, kind)) {
        if (!isMet(achievement) || data.getUserAchievement(slot, achievement.index).value >= betMultiple)
            continue;
        queuePopup(HUDTabAchievement, achievement.description, "");
        data.addAchievement(slot, achievement.index, betMultiple);
        PlatformLink::saveAchievement(data.getPlayerUUID(), slot, achievement.index, betMultiple);
    }
}

void HUDManager::checkAchievement5OAK(
    const std::string& slot, const std::string& symbol, int betMultiple, const std::vector<std::string>& lineSymbols)
{
    checkAchievement(slot, "5OAK", betMultiple, [&](const AchievementInfo& achievement) {
        if (achievement.param.find(',') == std::string::npos)
            return isNamed(symbol, achievement);
        return isMadeOf(lineSymbols, extractStrings(achievement.param, ","));
    });
}

void HUDManager::checkAchievementWINX(const std::string& slot, int winMultiple, int betMultiple)
{
    checkAchievement(slot, "WINX", betMultiple, [&](const auto& goal) { return reaches(winMultiple, goal); });
}

void HUDManager::checkAchievementFSTWIN(const std::string& slot, int64_t win, int betMultiple)
{
    checkAchievement(slot, "FSTWIN", betMultiple, [&](const auto& goal) { return reaches(win, goal); });
}

void HUDManager::checkAchievementFSTWINX(const std::string& slot, int winMultiple, int betMultiple)
{
    checkAchievement(slot, "FSTWINX", betMultiple, [&](const auto& goal) { return reaches(winMultiple, goal); });
}

void HUDManager::checkAchievementFSSPINS(const std::string& slot, int spins, int betMultiple)
{
    checkAchievement(slot, "FSSPINS", betMultiple, [&](const auto& goal) { return reaches(spins, goal); });
}

void HUDManager::checkAchievementFSPICKX(const std::string& slot, int winMultiple, int betMultiple)
{
    checkAchievement(slot, "FSPICKX", betMultiple, [&](const auto& goal) { return reaches(winMultiple, goal); });
}

void HUDManager::checkAchievementFSWINALLSPINS(const std::string& slot, int betMultiple)
{
    checkAchievement(slot, "FSWINALLSPINS", betMultiple, [](const auto&) { return true; });
}

void HUDManager::checkAchievementBLACKOUT(const std::string& slot, int betMultiple)
{
    checkAchievement(slot, "BLACKOUT", betMultiple, [](const auto&) { return true; });
}

void HUDManager::checkAchievementFSPICK(const std::string& slot, const std::string& item, int betMultiple)
{
    checkAchievement(slot, "FSPICK", betMultiple, [&](const auto& goal) { return isNamed(item, goal); });
}

void HUDManager::checkAchievementBONUSTEMPLATE(
    const std::string& slot, const std::string& bonusTemplate, int betMultiple)
{
    checkAchievement(
        slot, "BONUSTEMPLATE", betMultiple, [&](const auto& goal) { return isNamed(bonusTemplate, goal); });
}

void HUDManager::checkAchievementTINGAMEFIRST(const std::string& slot, int betMultiple)
{
    checkAchievement(slot, "TINGAMEFIRST", betMultiple, [](const auto&) { return true; });
    DataManager& data = *DataManager::getInstance();
    data.incrementTriviaFirst();
    PlatformLink::checkTriviaLB(data.getPlayerUUID(), data.getTriviaFirst(), data.getName(), data.getFBUserID());
}

void HUDManager::showAchCompleted(const std::string& description)
{
    showPanelOf(HUDTabAchievement, description, "", "Error: Achievement panel not found.");
}

void HUDManager::pulseTrophy()
{
    if (m_trophyBadge)
        genericPulse(m_trophyBadge, 1.5f, 0.4f, 3);
}

int HUDManager::getIndexForSlot(const std::string& slot) const
{
    const auto found = std::find(m_slotNames.begin(), m_slotNames.end(), slot);
    return found == m_slotNames.end() ? 0 : static_cast<int>(found - m_slotNames.begin());
}

std::shared_ptr<Sprite> HUDManager::getBadgeForSlot(int position) const
{
    const size_t index = position >= 0 && static_cast<size_t>(position) < m_slotBadges.size() ? position : 0;
    return Sprite::createWithFrameName("frames_xp/" + (m_slotBadges.empty() ? "" : m_slotBadges[index]));
}

void HUDManager::showAchievements(const std::string& playerId, const std::string& name, int level, int64_t credits)
{
    closeActiveTab();
    if (m_achievementNode.empty() || !m_root)
        return;
    if (const auto room = HUDAchievements::create(m_achievementNode, {playerId, name, level, credits}))
        m_root->addChild(room, 100);
}
