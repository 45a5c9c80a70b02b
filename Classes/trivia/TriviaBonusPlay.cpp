// How a question is asked, answered and paid.
#include "trivia/TriviaBonus.h"

#include "base/StateTable.h"
#include "engine/Log.h"
#include "engine/Text.h"
#include "hud/HUDManager.h"
#include "platform/PlatformLink.h"
#include "slot/SlotBaseScene.h"
#include "trivia/TriviaManager.h"
#include "widgets/AssetFolder.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr float kQuestionWaitSeconds = 10; // Longer, and the bonus ends without one.
constexpr float kUncoverDelay = 1;
constexpr float kRolldownSeconds = 2.5f;
constexpr float kRollupSeconds = 5.95f;
constexpr float kPromptSeconds = 10;
}

// The bonus's own states.

bool TriviaBonus::slotbonus_init(bool entered)
{
    m_triviaFolder = assetFolder("Trivia");
    TriviaManager::getInstance()->addSearchPath();
    return SlotBonus::slotbonus_init(entered);
}

bool TriviaBonus::slotbonus_present(bool entered)
{
    if (entered) {
        m_fill.start(scene().getTransitionLayer(), true);
        m_isCovered = false;
    }
    if (!m_isCovered) {
        if (m_fill.update(m_frameSeconds))
            return true;
        m_isCovered = true;
        m_timer.mark();
        scene().bonusTransition();
    }
    const std::optional<TriviaQuestion_t> question = receivedQuestion();
    if (!question && !m_timer.waitFor(kQuestionWaitSeconds))
        return true;
    if (!question || question->question.empty()) { // An empty one couldn't be read.
        log(LogLevel::Error, "", "%s: no question came", m_templateName.c_str());
        return false;
    }
    m_question = *question;
    showBonusScene();
    return false;
}

bool TriviaBonus::slotbonus_setup(bool entered)
{
    if (entered) {
        m_fill.start(scene().getTransitionLayer(), false);
        m_timer.mark();
    }
    return !m_timer.waitFor(kUncoverDelay) || m_fill.update(m_frameSeconds);
}

bool TriviaBonus::slotbonus_play(bool entered)
{
    if (!entered)
        return playTrivia();
    if (!m_bonusSceneNode) {
        m_guesses = 0;
        m_stopIndex = m_startStopIndex;
        endWithoutQuestion();
    }
    m_playState.resetToState(static_cast<uint32_t>(m_bonusSceneNode ? TriviaPlayState::Init : TriviaPlayState::Done));
    return true;
}

bool TriviaBonus::slotbonus_celebrate(bool entered)
{
    if (!m_bonusSceneNode)
        return false;
    if (entered) {
        m_fill.start(scene().getTransitionLayer(), true);
        playTriviaSound("sound_depart");
    }
    if (m_fill.update(m_frameSeconds))
        return true;
    scene().bonusTransition();
    removeBonusScene();
    return false;
}

bool TriviaBonus::slotbonus_depart(bool entered) { return slotbonus_setup(entered); }

// The question's.

bool TriviaBonus::playTrivia()
{
    using State = TriviaPlayState;
    static constexpr StateRow<TriviaBonus, State> kStates[] = {
        {State::Init, &TriviaBonus::playTrivia_init, State::PresentQuestion},
        {State::PresentQuestion, &TriviaBonus::playTrivia_present_question, State::PresentPrize},
        {State::PresentPrize, &TriviaBonus::playTrivia_present_prize, State::PresentAnswers},
        {State::PresentAnswers, &TriviaBonus::playTrivia_present_answers, State::WaitChoice},
        {State::WaitChoice, &TriviaBonus::playTrivia_wait_choice, State::EvaluateChoice},
        {State::EvaluateChoice, &TriviaBonus::playTrivia_evaluate_choice, State::WaitChoice},
        {State::Wrong, &TriviaBonus::playTrivia_wrong, State::PresentPrize},
        {State::Right, &TriviaBonus::playTrivia_right, State::PresentFollowup},
        {State::PresentFollowup, &TriviaBonus::playTrivia_present_followup, State::PrizeWheel},
        {State::PrizeWheel, &TriviaBonus::playTrivia_prizewheel, State::Done},
        {State::Done, &TriviaBonus::playTrivia_done, State::Done},
    };
    const auto* const state = findState(kStates, m_playState.next());
    if ((this->*state->handler)(m_playState.stateChanged()))
        return true;
    setPlayNext(state->next);
    return state->state != State::Done;
}

bool TriviaBonus::playTrivia_init(bool)
{
    m_guesses = 0;
    m_areAnswersPresented = false;
    m_stopIndex = m_startStopIndex;
    shuffleAnswers();
    disableButtons();
    TriviaManager::getInstance()->addSearchPath();
    return false;
}

void TriviaBonus::fadeInLabel(int tag, float seconds) const
{
    const SlotMeter* const meter = getMeter(tag);
    if (!meter || !meter->getLabel())
        return;
    meter->getLabel()->setOpacity(0);
    meter->getLabel()->runAction(Action::fadeIn(seconds));
}

bool TriviaBonus::playTrivia_present_question(bool entered)
{
    if (!entered)
        return !m_timer.waitFor(1.2f);
    setMeterString(TriviaQuestionLabel, m_question.question);
    playTriviaSound("sound_question");
    fadeInLabel(TriviaQuestionLabel, 0.6f);
    m_timer.mark();
    return true;
}

bool TriviaBonus::playTrivia_present_prize(bool entered)
{
    SlotMeter* const right = getMeter(TriviaRightMeter);
    if (entered) {
        show(m_rightSmall, true);
        if (m_guesses == 0) {
            setMeterValue(TriviaRightMeter, shownPrize(0));
        } else if (right) {
            right->setValue(shownPrize(m_guesses - 1), true, false);
            const int sound = static_cast<int>(playTriviaSound("sound_rolldown", true));
            right->rolldownTimedValue(shownPrize(m_guesses), kRolldownSeconds, sound, 0);
        }
        m_timer.mark();
        return true;
    }
    if (!m_timer.waitFor(1) || (right && right->isRollingUp()))
        return true;
    decoratePrize();
    if (m_guesses < 2)
        return false;
    if (m_wrongSmall) {
        m_wrongSmall->setVisible(true);
        m_wrongSmall->setOpacity(0);
        m_wrongSmall->runAction(Action::fadeIn(0.5f));
    }
    const std::string text = prizeText(consolationPrize());
    if (text.empty())
        setMeterValue(TriviaWrongMeter, consolationPrize());
    else
        setMeterString(TriviaWrongMeter, text);
    fadeInLabel(TriviaWrongMeter, 0.5f);
    return false;
}

bool TriviaBonus::playTrivia_present_answers(bool entered)
{
    if (!entered)
        return !m_timer.waitFor(2);
    if (std::exchange(m_areAnswersPresented, true))
        return false;
    showAnswer(0);
    for (int i = 1; i < 4; ++i)
        m_bonusSceneNode->callAfter(0.5f * static_cast<float>(i), [this, i] { showAnswer(i); });
    m_timer.mark();
    return true;
}

bool TriviaBonus::playTrivia_wait_choice(bool entered)
{
    if (entered) {
        m_chosenAnswer = -1;
        enableButtons();
        m_timer.mark();
        m_loopSound = playTriviaSound("sound_prompt", true);
        showChoose();
        return true;
    }
    if (m_chosenAnswer >= 0) {
        disableButtons();
        setButtonState(m_chosenAnswer, TriviaButtonState::Blinking);
        PlatformLink::stopSoundWithIndex(std::exchange(m_loopSound, 0));
        playTriviaSound("sound_pick");
        return false;
    }
    if (m_timer.waitFor(kPromptSeconds)) {
        showChoose();
        m_timer.mark();
    }
    return true;
}

// Before the suspense: what the answer wins is his, even if the app ends in it.
void TriviaBonus::judgeChoice()
{
    if (m_guesses == 0)
        m_firstGuess = m_answerOrder[m_chosenAnswer];
    const int wrongGuesses = m_guesses++ + (isRight(m_chosenAnswer) ? 0 : 1);
    if (wrongGuesses == 0)
        HUDManager::getInstance()->checkAchievementTINGAMEFIRST(scene().getSlotName(), scene().getBetMultiple());
    if (isRight(m_chosenAnswer) || m_guesses == kMostGuesses)
        settle(paidPrize(wrongGuesses));
}

bool TriviaBonus::playTrivia_evaluate_choice(bool entered)
{
    if (entered) {
        judgeChoice();
        show(m_choose, false);
        show(m_chooseAgain, false);
        playTriviaSound("sound_suspense");
        m_timer.mark();
    } else if (m_timer.waitFor(3)) {
        setPlayNext(isRight(m_chosenAnswer) ? TriviaPlayState::Right : TriviaPlayState::Wrong);
    }
    return true;
}

bool TriviaBonus::playTrivia_wrong(bool entered)
{
    if (entered) {
        setButtonState(m_chosenAnswer, TriviaButtonState::Disabled);
        if (m_bigWrong)
            m_bigWrong->setOpacity(0);
        showMarker(m_bigWrong, 0.25f, 1.5f, 0.25f);
        scene().playRandomAww(m_config, m_triviaFolder);
        playTriviaSound("sound_wrong");
        m_timer.mark();
        return true;
    }
    if (m_guesses < kMostGuesses)
        return !m_timer.waitFor(0.25f);
    if (!m_timer.waitFor(2))
        return true;
    for (int i = 0; i < 4; ++i)
        if (isRight(i))
            setButtonState(i, TriviaButtonState::Blinking);
    setPlayNext(TriviaPlayState::PresentFollowup);
    return true;
}

bool TriviaBonus::playTrivia_right(bool entered)
{
    if (!entered)
        return !m_timer.waitFor(3);
    if (m_bigRight) {
        m_bigRight->setOpacity(255);
        genericPulse(m_bigRight, 1.5f, 0.4f, 1);
    }
    showMarker(m_bigRight, 0.25f, 2, 0.5f);
    scene().playRandomExclam(m_config, m_triviaFolder);
    playTriviaSound("sound_right");
    m_timer.mark();
    PlatformLink::analyticsPlayTrivia(m_triviaMode, scene().getSlotName(), m_question.category, m_guesses, m_bonusWin);
    rollUpWin();
    return true;
}

void TriviaBonus::rollUpWin() const
{
    if (SlotMeter* const win = getMeter(TriviaWinMeter))
        win->rollupTimedValue(m_bonusWin, kRollupSeconds, 0, 0, true);
    SlotMeter* const credits = getMeter(TriviaCreditsMeter);
    if (m_rollsUpCredits && credits)
        credits->rollupTimedValue(scene().getCredits() + m_bonusWin, kRollupSeconds, 0, 0, true);
}

bool TriviaBonus::playTrivia_present_followup(bool entered)
{
    if (!entered) {
        const SlotMeter* const win = getMeter(TriviaWinMeter);
        return win && win->isRollingUp();
    }
    if (!isRight(m_chosenAnswer)) {
        playTriviaSound("sound_right");
        rollUpWin();
    }
    if (m_question.followup.empty())
        return true;
    setMeterString(TriviaFollowupLabel, m_question.followup);
    if (SlotMeter* const label = getMeter(TriviaFollowupLabel); label && label->getLabel())
        label->getLabel()->setOpacity(255);
    return true;
}

bool TriviaBonus::playTrivia_done(bool entered)
{
    if (entered)
        ++m_stopIndex; // The next bonus goes on behind the question's stop.
    return entered;
}
