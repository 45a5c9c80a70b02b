// Popups, one after the other, and those that don't wait: a new level, a won jackpot, the prompt to like the game.
#include "hud/HUDManager.h"

#include <algorithm>
#include <utility>

#include "engine/Director.h"
#include "engine/Log.h"
#include "hud/HUDTabID.h"
#include "hud/ScreenCover.h"
#include "hud/WhenShown.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "prizes/PrizeWheelFlow.h"
#include "shell/LayeredScene.h"
#include "widgets/AssetFolder.h"

namespace {
constexpr int kPayChoiceTag = 12498;
constexpr float kPayChoiceSeconds = 0.5f;
constexpr float kFirstPopupSeconds = 0.5f;
constexpr float kNextPopupSeconds = 1.0f; // After something has closed.
constexpr int64_t kReminderSeconds = 82800;

std::string congratulate(const std::string& name)
{
    return (name.empty() || name == "Guest" ? "Nice" : name + ", nice")
        + " job Leveling-up! Keep playing to earn great prizes with each new Level!";
}

void playPopUpSound(const char* file)
{
    PlatformLink::playSoundFile("HUD", assetFolder("HUD"), "", file, "", 1, false);
}
}

void HUDManager::queuePopup(int id, const std::string& first, const std::string& second)
{
    m_popups.push_back({id, first, second});
}

void HUDManager::queueOnce(int id, const std::string& first, const std::string& second)
{
    const auto isSame
        = [&](const QueueData& popup) { return popup.id == id && popup.first == first && popup.second == second; };
    if (std::ranges::none_of(m_popups, isSame))
        queuePopup(id, first, second);
}

void HUDManager::forgetPopups()
{
    m_popups.clear();
    forgetCallsForHUD();
    stopWheel();
}

bool HUDManager::isLevelUpDue() const { return m_needsLevelUp && DataManager::getInstance()->isNextLevelLoaded(); }

bool HUDManager::isPlayerFree() const
{
    const auto scene = m_scene.lock();
    return scene && scene == Director::get().shownScene() && !m_isSceneBusy && !ScreenCover::isAnyOpen();
}

bool HUDManager::mayAsk() const { return isPlayerFree() && !isBusy() && !isLevelUpDue(); }
bool HUDManager::mayWager() const { return !ScreenCover::isAnyOpen() && !isBusy() && !isLevelUpDue(); }

bool HUDManager::checkMessages(bool isInGoodMood)
{
    closeActiveTab();
    if (isLevelUpDue() && !ScreenCover::isAnyOpen()) {
        levelUp();
        return true;
    }
    DataManager& data = *DataManager::getInstance();
    if (!isInGoodMood || !mayAsk() || data.hasLikedFB() || !data.takeAChance(25) || !data.didPlay(3, 14))
        return false;
    askToLike();
    return true;
}

void HUDManager::serveQueue()
{
    if (m_isLobby)
        PrizeWheelFlow::get().update();
    if (!isPlayerFree()) {
        m_pauseSeconds = ScreenCover::isAnyOpen() ? kNextPopupSeconds : kFirstPopupSeconds;
        return m_freeTimer.mark();
    }
    if (!m_freeTimer.waitFor(m_pauseSeconds))
        return;
    if (!isLevelUpDue() && !isBusy()) {
        if (m_isLobby)
            PrizeWheelFlow::get().resume(getModalLayer());
        return;
    }
    m_pauseSeconds = kNextPopupSeconds; // Also when what opens now is closed before the next frame.
    m_freeTimer.mark();
    if (isLevelUpDue())
        return levelUp();
    while (isBusy() && !ScreenCover::isAnyOpen()) // One that can't be shown, or is paid by now, opens nothing.
        showNextPopup();
}

void HUDManager::showPayChoice(const std::string& productId)
{
    if (!m_root || m_root->getActionByTag(kPayChoiceTag))
        return;
    lockScreen(); // It would lie over what a quick tap opens.
    const auto wait = Action::sequence({Action::delay(kPayChoiceSeconds), Action::call([this, productId] {
                                            unlockScreen();
                                            showPanelOf(HUDTabPayChoice, productId, "", "Error: Pay choice not found.");
                                        })});
    wait->setTag(kPayChoiceTag);
    m_root->runAction(wait);
}

void HUDManager::showNextPopup()
{
    if (m_popups.empty())
        return;
    const QueueData next = std::move(m_popups.front());
    m_popups.pop_front();
    showPanelOf(next.id, next.first, next.second,
        ("Note: Popup panel not found or not necessary: " + std::to_string(next.id)).c_str());
}

void HUDManager::levelUp()
{
    m_needsLevelUp = false;
    DataManager& data = *DataManager::getInstance();
    closeActiveTab();
    data.levelUp();
    if (showPanelOf(HUDTabLevelUp, "", "", "Error: LevelUp panel not found.")) {
        PlatformLink::playSoundFile("HUD", "", "", "S_Level_Up.caf", "", 1, false);
        PlatformLink::addOneTimeNotification("LevelUpNote", congratulate(data.getPlayerFirstName()), kReminderSeconds);
    }
    data.addVIPPoints(data.getVIPPointsAwardedForLevel(data.getLevel()));
}

void HUDManager::askToLike() { showPanelOf(HUDTabLike, "", "", "Error: Review panel not found."); }

void HUDManager::progressiveWin(int64_t amount)
{
    showPanelOf(HUDTabProgressiveWin, std::to_string(amount), "", "Error: Progressive win panel not found.");
}

bool HUDManager::payFBFriends()
{
    int count = 0;
    for (const FBFriend& person : DataManager::getInstance()->getFBFriends()) {
        if (person.BonusAwarded != "No")
            continue;
        queueOnce(HUDTabFriendBonus, person.FriendName, person.FriendFBID);
        ++count;
    }
    log("payFBFriends: Queued %d new friend payments", count);
    return false;
}

void HUDManager::openPopUpSound() const { playPopUpSound("S_Tab_Open3.caf"); }
void HUDManager::closePopUpSound() const { playPopUpSound("S_Tab_Close3.caf"); }
