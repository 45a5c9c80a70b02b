#include "trivia/SlotBonusTriviaTsm.h"

#include "engine/Log.h"
#include "engine/Sprite.h"
#include "hud/HUDManager.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "rules/SlotResultSet.h"
#include "shell/ConfigManager.h"
#include "slot/SlotBaseScene.h"
#include "trivia/TriviaManager.h"

namespace {
constexpr const char* kSource = "TriviaTsm";
}

bool SlotBonusTriviaTsm::loadSpecData()
{
    if (!TriviaBonus::loadSpecData())
        return false;
    m_pays.load(*m_spec, m_templateName, "");
    m_fill.setRowOffset(0.5f);
    return true;
}

void SlotBonusTriviaTsm::reset(const bonusevent* event, int triggerStop, int startStop)
{
    TriviaBonus::reset(event, triggerStop, startStop);
    m_isAsking = false;
    m_received.reset();
}

// Only for a title whose triggers name this bonus; the run asks for another question all the same.
int64_t SlotBonusTriviaTsm::evaluate(SlotResultSet& result, SeededRNG& random, int& stop, SymbolName triggerSymbol,
    int triggerCount, const std::vector<int>& countsByReel)
{
    SlotBonus::evaluate(result, random, stop, triggerSymbol, triggerCount, countsByReel);
    openTriviaStop(stop, m_pays.drawRow(random), isQoD());
    return 0;
}

// One that comes when nobody waits any more is of an earlier run.
void SlotBonusTriviaTsm::receivedTrivia(const TriviaQuestion_t& question)
{
    log("receivedTrivia: %s", question.question.c_str());
    if (std::exchange(m_isAsking, false))
        m_received = question;
}

bool SlotBonusTriviaTsm::slotbonus_trigger(bool entered)
{
    if (entered)
        playBonusSound("sound_BonusHit", false);
    return entered;
}

bool SlotBonusTriviaTsm::slotbonus_present(bool entered)
{
    if (entered) {
        m_received.reset();
        m_isAsking = true;
        TriviaManager::getInstance()->requestTriviaTsm(
            std::static_pointer_cast<SlotBonusTriviaTsm>(shared_from_this()), m_database);
    }
    const bool isWaiting = TriviaBonus::slotbonus_present(entered);
    m_isAsking = m_isAsking && isWaiting;
    return isWaiting;
}

void SlotBonusTriviaTsm::showBonusScene()
{
    TriviaBonus::showBonusScene();
    const std::string background = getSpecString(".triviaBackground");
    if (background.empty() || m_categoryPage || !m_bonusSceneNode)
        return;
    m_categoryPage = Sprite::create(background);
    if (!m_categoryPage)
        return;
    m_categoryPage->setPosition({960, 540});
    getBonusLayer()->addChild(m_categoryPage, 99);
}

int64_t SlotBonusTriviaTsm::fullPrize() const { return scene().getMysteryTriviaPay() * scene().getBetMultiple(); }

int64_t SlotBonusTriviaTsm::shownPrize(int wrongGuesses) const
{
    return wrongGuesses == 0 ? fullPrize() : paidPrize(wrongGuesses);
}

// In single precision, as the prize always was.
int64_t SlotBonusTriviaTsm::paidPrize(int wrongGuesses) const
{
    return static_cast<int64_t>(static_cast<float>(fullPrize()) * (1 - static_cast<float>(wrongGuesses) * 0.1f));
}

int64_t SlotBonusTriviaTsm::consolationPrize() const
{
    return static_cast<int64_t>(static_cast<float>(fullPrize()) * 0.7f);
}

bool SlotBonusTriviaTsm::playTrivia_done(bool entered)
{
    if (entered && m_bonusWin > 0) {
        DataManager::getInstance()->addCredits(0, 0, m_bonusWin, 0, kSource, true);
        HUDManager::getInstance()->updateCredits();
        PlatformLink::analyticsSource(kSource, m_bonusWin);
    }
    return TriviaBonus::playTrivia_done(entered);
}
