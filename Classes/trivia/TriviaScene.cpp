#include "trivia/TriviaScene.h"

#include "base/MapValue.h"
#include "engine/Layout.h"
#include "engine/Log.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "shell/GameApplication.h"
#include "trivia/SlotBonusTrivia.h"
#include "widgets/NodeHelpers.h"
#include "widgets/TapOutNode.h"

namespace {
constexpr const char* kTemplate = "trivia";
constexpr const char* kSource = "TriviaQoD";
}

bool TriviaScene::loadSpecData(const std::string& prefix)
{
    return m_config.loadConfigData(m_scenePath, *m_spec, prefix, m_slotName);
}

bool TriviaScene::loadScene()
{
    m_sceneRoot = loadLayout(m_config.sceneFile);
    if (!m_sceneRoot)
        return false;
    m_backgroundNode = m_sceneRoot->getChildByName("background");
    m_watermark = m_sceneRoot->getChildByName("sprite_watermark");
    m_welcome = m_sceneRoot->getChildByName("sprite_welcome");
    show(m_welcome, true);
    show(m_watermark, false);
    m_sceneRoot->setName("basegame");
    m_sceneRoot->setAnchor({0.5f, 0.5f});
    m_sceneRoot->setPosition({960, 540});
    getActionLayer()->addChild(m_sceneRoot);
    PlatformLink::enableSounds();
    // In the frame that uses up today's question: the player has this whatever comes between him and his answer.
    DataManager::getInstance()->oweCredits(SlotBonusTrivia::leastPrizeOfTheDay());
    return true;
}

void TriviaScene::update(float seconds)
{
    m_frameTime = seconds;
    if (!m_isRunning)
        return;
    stateEngine();
    DataManager::getInstance()->update(seconds);
}

void TriviaScene::stateEngine()
{
    using State = SlotSpinState;
    const auto state = static_cast<State>(m_spinState.next());
    const bool entered = m_spinState.stateChanged();
    switch (state) {
    case State::Init:
        if (!state_init(entered))
            setNext(State::PrepGame);
        return;
    case State::PrepGame:
        if (!state_prep_game(entered))
            setNext(State::Bonus);
        return;
    case State::Bonus:
        if (!state_bonus(entered))
            setNext(State::FinalRollup);
        return;
    case State::FinalRollup:
        if (!state_final_rollup(entered))
            setNext(State::Idle);
        return;
    case State::Idle: return;
    default:
        log(LogLevel::Error, "", "Slot stateEngine: Unknown state: %u", m_spinState.current());
        pauseSlot();
        GameApplication::showFatalError("stateEngine", 208, "Slot unknown state", "");
    }
}

bool TriviaScene::state_init(bool)
{
    m_result = std::make_shared<SlotResultSet>(nullptr, nullptr, nullptr, nullptr);
    return false;
}

bool TriviaScene::state_prep_game(bool entered)
{
    if (!entered)
        return !m_eventTimer.waitFor(3);
    PlatformLink::playSoundFile("Trivia", m_scenePath, valueAt(m_config.sounds, "sound_intro"), false);
    m_eventTimer.mark();
    SlotBonus* const bonus = getBonusTemplate(kTemplate);
    if (!bonus)
        return true; // The state after the next finds nothing to pay.
    windata win {.kind = WinKind::Bonus, .bonusEvent = m_result->addBonus(kTemplate, 0, "", 0, 0, {})};
    m_playRNG.seed(m_masterRNG.rand_u32());
    int stop = 0;
    win.amount = bonus->decide(*m_result, m_playRNG, stop, "", 0, {});
    m_result->getWins(0).push_back(win);
    return true;
}

bool TriviaScene::state_bonus(bool entered)
{
    const auto start = [this](const bonusevent* event, int stop) {
        event = skipToPlayable(*m_result, 0, event);
        m_currentBonus = event ? getBonusTemplate(event->templateName) : nullptr;
        if (m_currentBonus)
            m_currentBonus->reset(event, 0, stop);
    };
    if (entered) {
        m_isWelcoming = true;
        start(m_result->getFirstBonusEvent(0), 1);
        return true;
    }
    if (!m_currentBonus)
        return false;
    if (!m_currentBonus->update(m_frameTime))
        start(m_result->getNextBonusEvent(0), m_currentBonus->getStopIndex());
    return true;
}

bool TriviaScene::state_final_rollup(bool entered)
{
    if (entered) {
        m_eventTimer.mark();
        m_reelsTapOut->enable();
    }
    if (!m_reelsTapOut->hasTappedOut() && !m_eventTimer.waitFor(1.2f))
        return true;
    payTotalWin();
    showLobby();
    pauseSlot();
    return false;
}

void TriviaScene::payTotalWin()
{
    DataManager& data = *DataManager::getInstance();
    const int64_t win = data.takeOwedCredits(m_result->getTotalWin());
    if (win <= 0)
        return;
    data.addCredits(0, 0, win, 0, kSource, true);
    PlatformLink::analyticsSource(kSource, win);
}

void TriviaScene::showLobby()
{
    log("showLobby()");
    PlatformLink::stopAllSounds();
    GameApplication::transitionToActiveLobby();
}

void TriviaScene::bonusTransition()
{
    show(m_welcome, !m_isWelcoming);
    show(m_watermark, m_isWelcoming);
    m_isWelcoming = false;
}
