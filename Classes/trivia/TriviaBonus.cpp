// What a trivia bonus shows: its scene, buttons and texts.
#include "trivia/TriviaBonus.h"

#include "base/MapValue.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/Sprite.h"
#include "engine/Text.h"
#include "platform/PlatformLink.h"
#include "rules/SlotResultSet.h"
#include "slot/SlotBaseScene.h"
#include "trivia/TriviaManager.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr const char* kLetters[] = {"a", "b", "c", "d"};
constexpr const char* kPictures[] = {"_up", "_down", "_disabled"};
constexpr const char* kUnknownPage = "trivia_page_questionmark.png";
}

bool TriviaBonus::loadSpecData()
{
    if (!SlotBonus::loadSpecData())
        return false;
    m_fill.loadSettings(*m_spec, m_templateName);
    m_rollsUpCredits = getSpecInt(".rollupCredits") == 1;
    m_showsBadges = getSpecInt(".showBadges") == 1;
    m_showsBackground = getSpecInt(".showBackground") == 1;
    m_triviaMode = getSpecString(".triviaMode");
    if (m_triviaMode.empty())
        m_triviaMode = "InGame";
    m_database = getSpecString(".triviaDatabase");
    return true;
}

int TriviaBonus::openTriviaStop(int& stop, int row, bool isOfTheDay)
{
    m_stopIndex = stop = addFurtherStop();
    scene().requestTrivia(*m_result, stop, m_database, isOfTheDay);
    m_result->addWins(stop, {{.kind = WinKind::Trivia, .payline = row}}, 0);
    return stop;
}

std::shared_ptr<Node> TriviaBonus::getBonusLayer() const { return scene().getModalLayer(); }

uint32_t TriviaBonus::playTriviaSound(const char* name, bool isLooping) const
{
    const SoundData_t sound = valueAt(m_config.sounds, name);
    if (sound.main.empty())
        return 0;
    return PlatformLink::playSoundFile(scene().getSlotName(), m_triviaFolder, sound, isLooping);
}

void TriviaBonus::showBonusScene()
{
    TriviaManager::getInstance()->addSearchPath();
    SlotBonus::showBonusScene();
}

void TriviaBonus::configureBonusScene()
{
    SlotBonus::configureBonusScene();
    const auto marker = [this](const char* name) {
        const auto node = m_bonusSceneNode->getChildByName(name);
        show(node, false);
        return node;
    };
    m_rightSmall = marker("right_small");
    m_wrongSmall = marker("wrong_small");
    m_bigRight = marker("big_right");
    m_bigWrong = marker("big_wrong");
    m_choose = marker("choose");
    m_chooseAgain = marker("choose_again");
    show(deepGetChildByName(m_bonusSceneNode, "qod_node"), isQoD());
}

void TriviaBonus::addBonusNode(const std::shared_ptr<Node>& node)
{
    SlotBonus::addBonusNode(node);
    if (m_showsBackground)
        showPage();
    if (!m_showsBadges)
        return;
    const auto badge = node->getChildByName("badge_" + m_question.category);
    show(badge, true);
    if (!badge)
        log(LogLevel::Warning, "", "addBonusNode: Warning: did not find badge: %s", m_question.category.c_str());
}

void TriviaBonus::showPage()
{
    const std::string page = TriviaManager::getInstance()->getPageForCategory(m_question.category, m_database);
    m_categoryPage = Sprite::create(page.empty() ? kUnknownPage : page);
    if (!m_categoryPage)
        return;
    m_categoryPage->setPosition({960, 540});
    getBonusLayer()->addChild(m_categoryPage, 99);
}

void TriviaBonus::removeBonusScene()
{
    SlotBonus::removeBonusScene();
    if (const auto page = std::exchange(m_categoryPage, nullptr))
        page->removeFromParent();
}

bool TriviaBonus::loadButtons(const std::shared_ptr<Node>& root)
{
    for (int i = 0; i < 4; ++i) {
        const std::string name = std::string("button_") + kLetters[i];
        configureButton(root, name, TriviaButtonA + i);
        m_answerButtons[i] = root->getChildByName<Widget>(name);
        for (size_t picture = 0; picture < 3; ++picture)
            m_buttonPictures[i][picture] = root->getChildByName(name + kPictures[picture]);
        setButtonState(i, TriviaButtonState::Up);
    }
    enableButtons();
    return true;
}

bool TriviaBonus::loadLabels(const std::shared_ptr<Node>& root)
{
    if (!root)
        return false;
    configureLabel(root, "label_credits", TriviaCreditsMeter);
    configureLabel(root, "label_win", TriviaWinMeter);
    configureLabel(root, "label_right", TriviaRightMeter);
    configureLabel(root, "label_wrong", TriviaWrongMeter);
    configureLabel(root, "label_question", TriviaQuestionLabel);
    configureLabel(root, "label_followup", TriviaFollowupLabel);
    for (const int tag : {TriviaWinMeter, TriviaRightMeter, TriviaWrongMeter, TriviaQuestionLabel, TriviaFollowupLabel})
        setMeterString(tag, " ");
    for (int i = 0; i < 4; ++i) {
        configureLabel(root, std::string("label_") + kLetters[i], TriviaLabelA + i);
        setMeterString(TriviaLabelA + i, " ");
        SlotMeter* const meter = getMeter(TriviaLabelA + i);
        if (meter && meter->getLabel())
            meter->getLabel()->clearEffects();
    }
    setMeterValue(TriviaCreditsMeter, scene().getCredits());
    return true;
}

void TriviaBonus::handleButton(Widget& sender, WidgetEvent event)
{
    if (event != WidgetEvent::Ended)
        return;
    const int button = sender.tag() - TriviaButtonA;
    if (button >= 0 && button < 4)
        m_chosenAnswer = button;
    else
        log(LogLevel::Error, "", "ERROR: Trivia Round: %s unknown button tag: %d", m_templateName.c_str(),
            sender.tag());
}

void TriviaBonus::setButtonState(int button, TriviaButtonState state)
{
    m_buttonStates[button] = state;
    const auto& [up, down, disabled] = m_buttonPictures[button];
    const bool isBlinking = state == TriviaButtonState::Blinking;
    show(up, state == TriviaButtonState::Up || isBlinking);
    show(down, state == TriviaButtonState::Down || isBlinking);
    show(disabled, state == TriviaButtonState::Disabled);
    if (!down)
        return;
    down->stopAllActions();
    if (!isBlinking)
        return;
    const auto turn = [weak = std::weak_ptr(down)] {
        if (const auto picture = weak.lock())
            picture->setVisible(!picture->isVisible());
    };
    down->runAction(Action::repeatForever(Action::sequence({Action::delay(0.25f), Action::call(turn)})));
}

void TriviaBonus::disableButtons()
{
    for (const auto& button : m_answerButtons)
        if (button)
            button->setEnabled(false);
}

void TriviaBonus::enableButtons()
{
    for (size_t i = 0; i < m_answerButtons.size(); ++i)
        if (m_answerButtons[i] && m_buttonStates[i] != TriviaButtonState::Disabled)
            m_answerButtons[i]->setEnabled(true);
}

// Not by the play's generator: where the answers stand has nothing to do with the play.
void TriviaBonus::shuffleAnswers()
{
    m_answerOrder = {0, 1, 2, 3};
    shuffleRandomly(m_answerOrder);
}

const std::string& TriviaBonus::answer(int number) const
{
    const std::string* const answers[]
        = {&m_question.answer_a, &m_question.answer_b, &m_question.answer_c, &m_question.answer_d};
    return *answers[number];
}

void TriviaBonus::showAnswer(int button)
{
    playTriviaSound("sound_answer");
    setMeterString(TriviaLabelA + button, answer(m_answerOrder[button]));
}

void TriviaBonus::showMarker(const std::shared_ptr<Node>& marker, float inSeconds, float seconds, float outSeconds)
{
    if (!marker)
        return;
    marker->setVisible(true);
    marker->runAction(
        Action::sequence({Action::fadeIn(inSeconds), Action::delay(seconds), Action::fadeOut(outSeconds)}));
}

void TriviaBonus::showChoose()
{
    const auto& marker = m_guesses == 0 ? m_choose : m_chooseAgain;
    if (marker)
        marker->setOpacity(0);
    showMarker(marker, 0.5f, 1, 0.5f);
    playTriviaSound(m_guesses == 0 ? "sound_choose" : "sound_choose_again");
}

bool TriviaBonus::showMessageOut()
{
    if (!SlotBonus::showMessageOut())
        return false;
    if (m_config.messageOut.ends_with("csb")) {
        configureLabel(m_messageNode, "label_youwon", TriviaYouWonMeter);
        setMeterValue(TriviaYouWonMeter, m_bonusWin);
    }
    playBonusSound("sound_depart", false);
    return true;
}
