// Where the slot hands over: the Tessmoor trivia, a pick over the reels, the store for a player without coins.
#include "slot/SlotBaseScene.h"

#include "base/ConfigManager.h"
#include "base/TimeHelpers.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "hud/HUDManager.h"
#include "hud/HUDTabID.h"
#include "minigames/SAB_Pick.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "shell/GameApplication.h"
#include "slot/HelpNode.h"
#include "slot/ScrollingHelpNode.h"
#include "social/AppRateNode.h"

namespace {
constexpr const char* kTsmTemplate = "triviaTsm";
constexpr float kPollSeconds = 0.1f;
}

bool SlotBaseScene::checkTSMTrivia()
{
    const bool isEligible = m_tsmConfig && m_config.isEligibleTsm(getBetMultiple()) && getBonusTemplate(kTsmTemplate);
    if (!isEligible || static_cast<int>(randomReal() * static_cast<float>(m_mysteryTriviaChance)) != 0)
        return false;
    log("Tessmoor Trivia Bonus activated.");
    return true;
}

void SlotBaseScene::prepTSMTrivia()
{
    m_currentBonus = getBonusTemplate(kTsmTemplate);
    stopHeaders();
    clearHoldToPlay();
    stopReelSpinSound();
    if (m_currentBonus)
        return m_currentBonus->reset(nullptr, 0, 1);
    PlatformLink::fatalError("prepTSMTrivia", 6690, "Couldn't Load triviaTsm template",
        "An error occurred.\nPlease make sure you are connected to the Internet and try again.");
}

bool SlotBaseScene::playTSMTrivia() { return m_currentBonus && m_currentBonus->update(m_frameSeconds); }
void SlotBaseScene::cleanupTSMTrivia() { m_currentBonus = nullptr; }

void SlotBaseScene::showPick(const std::string& keyPrefix)
{
    m_pick = SAB_Pick::create(m_scenePath, m_spec, keyPrefix, std::make_shared<SeededRNG>(m_masterRNG.rand_u32()));
    if (!m_pick)
        return;
    m_pick->RunBonus(getModalLayer(), {960, 540}, 100, 0);
    waitForSAB();
}

void SlotBaseScene::waitForSAB()
{
    if (!m_pick)
        return;
    if (m_pick->IsBonusDone())
        std::exchange(m_pick, nullptr)->EndBonus();
    callAfter(kPollSeconds, [this] { waitForSAB(); });
}

// The store, with a video that pays as often as this hour allows.
void SlotBaseScene::checkWagerRV()
{
    if (!HUDManager::getInstance()->mayAsk())
        return; // The next tap on the spin button brings it.
    const int most = GameApplication::getConfigManager()->getInt("wagerRVMax");
    bool isOffered = most == -1;
    if (most != -1 && most != 0) {
        const int hour = static_cast<int>(getEpochHour());
        const bool isSameHour = PlatformLink::getLocalIntForKey("wagerRVHour") == hour;
        const int count = isSameHour ? PlatformLink::getLocalIntForKey("wagerRVCount") + 1 : 1;
        isOffered = !isSameHour || count <= most;
        if (!isSameHour)
            PlatformLink::saveLocalIntForKey(hour, "wagerRVHour");
        if (isOffered)
            PlatformLink::saveLocalIntForKey(count, "wagerRVCount");
    }
    if (isOffered)
        DataManager::getInstance()->setFlag("showStoreRV", 1);
    HUDManager::getInstance()->showTab(HUDTabCredits);
}

bool SlotBaseScene::checkAppRate(bool isForced) { return AppRateNode::offer("Lobby", getModalLayer(), isForced); }

// The help covers the machine, which then behaves as if left alone.
void SlotBaseScene::showHelp()
{
    if (const auto spin = getButton(SlotSpinButton))
        spin->stopAllActions(); // A finger that still rests on it would start autoplay behind the help.
    std::shared_ptr<HelpScreen> help;
    const bool isScrolling = m_spec->getInt("useScrollingHelp") > 0;
    if (isScrolling) {
        const Vec2 offset {static_cast<float>(m_spec->getInt("helpScrollOffsetX")),
            static_cast<float>(m_spec->getInt("helpScrollOffsetY"))};
        help = ScrollingHelpNode::create(
            m_spec->getString("helpPage"), m_spec->getString("helpScrollPage"), offset, m_config);
    } else {
        help = HelpNode::create(
            m_spec->getString("helpDashboard"), m_spec->getStringArray("helpScreens"), m_config, m_config.paytableFont);
    }
    if (!help)
        return log(
            LogLevel::Error, "", "showHelp: unable to load %s.", isScrolling ? "scrolling help page" : "help page");
    startIdleMode();
    addChild(help, 10);
}
