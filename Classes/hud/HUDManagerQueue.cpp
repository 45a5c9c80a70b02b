// Popups, one after the other, and those that don't wait: a new level, a won jackpot, the prompt to like the game.
#include "hud/HUDManager.h"

#include <utility>

#include "engine/Director.h"
#include "engine/Log.h"
#include "hud/HUDTabID.h"
#include "hud/WhenShown.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "popups/HUDPanel.h"
#include "shell/LayeredScene.h"
#include "widgets/AssetFolder.h"

namespace {
constexpr int kNextPopupTag = 12401;
constexpr int kCheckTag = 12402;
constexpr float kFirstPopupSeconds = 0.5f;
constexpr float kNextPopupSeconds = 1.0f;
constexpr int64_t kReminderSeconds = 82800;

void runTagged(const std::shared_ptr<Node>& node, int tag, float seconds, std::function<void()> call)
{
    const auto wait = Action::sequence({Action::delay(seconds), Action::call(std::move(call))});
    wait->setTag(tag);
    node->runAction(wait);
}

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

void HUDManager::forgetPopups()
{
    m_popups.clear();
    m_wheelsToCome.clear();
    m_awardedWheels.clear();
    m_restartWheel = nullptr;
    forgetCallsForHUD();
}

bool HUDManager::checkMessages(bool mayAsk)
{
    closeActiveTab();
    if (m_needsLevelUp && DataManager::getInstance()->isNextLevelLoaded()) {
        levelUp();
        return true;
    }
    if (isBusy()) {
        waitForNextPopup(kFirstPopupSeconds);
        return false;
    }
    DataManager& data = *DataManager::getInstance();
    if (!mayAsk || data.hasLikedFB() || !data.takeAChance(25) || !data.didPlay(3, 14))
        return false;
    askToLike();
    return true;
}

void HUDManager::checkMessagesAfterDelay(float seconds, bool mayAsk)
{
    if (m_root)
        runTagged(m_root, kCheckTag, seconds, [this, mayAsk] { checkMessages(mayAsk); });
}

// One wait serves every check and every closing: with two of them, two popups would open over each other.
void HUDManager::waitForNextPopup(float seconds)
{
    if (m_root && !m_root->getActionByTag(kNextPopupTag))
        runTagged(m_root, kNextPopupTag, seconds, [this] {
            if (m_scene.lock() == Director::get().shownScene()) // One that fades out would take the popup along.
                showNextPopup();
        });
}

void HUDManager::stopWaits()
{
    for (const int tag : {kNextPopupTag, kCheckTag})
        while (const auto wait = m_root->getActionByTag(tag))
            m_root->stopAction(wait);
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

void HUDManager::popUpClosed() { waitForNextPopup(kNextPopupSeconds); }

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
        queuePopup(HUDTabFriendBonus, person.FriendName, person.FriendFBID);
        ++count;
    }
    if (count > 0)
        checkMessages(false);
    log("payFBFriends: Queued %d new friend payments", count);
    return false;
}

void HUDManager::openPopUpSound() const { playPopUpSound("S_Tab_Open3.caf"); }
void HUDManager::closePopUpSound() const { playPopUpSound("S_Tab_Close3.caf"); }
