#include "trivia/SlotBonusTriviaTsm.h"

#include "engine/Log.h"
#include "engine/Sprite.h"
#include "hud/HUDManager.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "rules/SlotResultSet.h"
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
    m_asking = nullptr;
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

void SlotBonusTriviaTsm::receivedTrivia(const TriviaQuestion_t& question)
{
    log("receivedTrivia: %s", question.question.c_str());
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
        m_asking = std::shared_ptr<SlotBonusTriviaTsm>(std::make_shared<bool>(), this);
        TriviaManager::getInstance()->requestTriviaTsm(m_asking, m_database);
    } else if (m_isCovered) {
        scene().bonusTransition(); // In every frame of the wait.
    }
    const bool isWaiting = TriviaBonus::slotbonus_present(entered);
    if (!isWaiting)
        m_asking = nullptr;
    return isWaiting;
}

void SlotBonusTriviaTsm::showBonusScene()
{
    TriviaBonus::showBonusScene();
    if (!m_bonusSceneNode)
        return;
    DataManager::getInstance()->oweCredits(paidPrize(kMostGuesses)); // His before he answers, also if the app ends.
    const std::string background = getSpecString(".triviaBackground");
    if (background.empty() || m_categoryPage)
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

void SlotBonusTriviaTsm::settle(int64_t prize)
{
    TriviaBonus::settle(prize);
    DataManager::getInstance()->oweCredits(prize - paidPrize(kMostGuesses));
}

void SlotBonusTriviaTsm::payWin()
{
    DataManager& data = *DataManager::getInstance();
    const int64_t win = data.takeOwedCredits(m_bonusWin);
    if (win <= 0)
        return;
    data.addCredits(0, 0, win, 0, kSource, true);
    HUDManager::getInstance()->updateCredits();
    PlatformLink::analyticsSource(kSource, win);
}

bool SlotBonusTriviaTsm::playTrivia_done(bool entered)
{
    if (entered)
        payWin();
    return TriviaBonus::playTrivia_done(entered);
}
