#include "trivia/TriviaReviewScene.h"

#include <algorithm>
#include <cstdlib>
#include <limits>

#include "engine/Layout.h"
#include "engine/Log.h"
#include "engine/Sprite.h"
#include "engine/Text.h"
#include "engine/TextField.h"
#include "platform/PlatformLink.h"
#include "shell/GameApplication.h"
#include "trivia/TriviaManager.h"
#include "widgets/AssetFolder.h"
#include "widgets/NodeHelpers.h"

namespace {
enum Tag { Show = 10000, Lobby, Hide, Back, Next, Forward };
constexpr Vec2 kMiddle {960, 540};
constexpr const char* kLabels[]
    = {"label_question", "label_followup", "label_a", "label_b", "label_c", "label_d", "label_trivia_index"};

std::shared_ptr<Node> loadCentred(const char* file)
{
    const auto layout = loadLayout(file);
    if (layout) {
        layout->setAnchor({0.5f, 0.5f});
        layout->setPosition(kMiddle);
    }
    return layout;
}
}

std::shared_ptr<TriviaReviewScene> TriviaReviewScene::create() { return initialised(new TriviaReviewScene); }

bool TriviaReviewScene::init()
{
    if (!LayeredScene::init())
        return false;
    setName("TriviaReview");
    m_sceneFolder = "Trivia";
    addAssetFolder(m_sceneFolder);
    const auto layout = loadCentred("TriviaReviewNode.csb");
    m_panel = loadCentred("TriviaInGameNode.csb");
    if (!loadButtons(layout) || !loadTriviaButtons(m_panel))
        return false;
    getActionLayer()->addChild(layout);
    m_field = layout->getChildByName<TextField>("text_trivia");
    for (size_t i = 0; i < m_labels.size(); ++i)
        m_labels[i] = m_panel->getChildByName<Text>(kLabels[i]);
    for (const char* name : {"choose_again", "choose", "big_wrong", "big_right"})
        show(m_panel->getChildByName(name), false);
    show(m_labels.back(), true);
    if (const auto page = Sprite::create("trivia_page_questionmark.png"))
        m_panel->addChild(page, -1);
    getUILayer()->addChild(m_panel);
    m_panel->setVisible(false);
    PlatformLink::stopAllSounds();
    scheduleUpdate();
    return true;
}

bool TriviaReviewScene::loadButtons(const std::shared_ptr<Node>& layout)
{
    return layout && configureButton(layout, "button_show", Show) && configureButton(layout, "button_lobby", Lobby);
}

bool TriviaReviewScene::loadTriviaButtons(const std::shared_ptr<Node>& panel)
{
    return panel && configureButton(panel, "button_a", Hide) && configureButton(panel, "button_b", Back)
        && configureButton(panel, "button_c", Next) && configureButton(panel, "button_d", Forward);
}

void TriviaReviewScene::setButtonsEnabled(bool isEnabled)
{
    for (const int tag : {Hide, Back, Next, Forward})
        enableButton(tag, isEnabled);
}

void TriviaReviewScene::goTo(int64_t index)
{
    m_index = static_cast<int>(std::clamp<int64_t>(index, 0, std::numeric_limits<int32_t>::max()));
    setNext(State::Loading);
}

void TriviaReviewScene::buttonListener(Widget& sender, WidgetEvent event)
{
    if (event != WidgetEvent::Ended)
        return;
    const int64_t index = m_index;
    switch (sender.tag()) {
    case Show: setNext(State::ReadIndex); break;
    case Lobby: return setNext(State::ToLobby);
    case Hide: setNext(State::Hidden); break;
    case Back: goTo(index - 10); break;
    case Next: goTo(index + 1); break;
    case Forward: goTo(index + 10); break;
    default: return log(LogLevel::Error, "", "ERROR: unknown button tag: %d", sender.tag());
    }
    setButtonsEnabled(false);
}

void TriviaReviewScene::stateEngine()
{
    TriviaManager& trivia = *TriviaManager::getInstance();
    const auto state = static_cast<State>(m_state.next());
    const bool entered = m_state.stateChanged();
    switch (state) {
    case State::Idle: return setButtonsEnabled(false);
    case State::Hidden: return m_panel->setVisible(false);
    case State::ReadIndex:
        m_panel->setVisible(true);
        return goTo(m_field ? std::strtoll(m_field->text().c_str(), nullptr, 10) : 0);
    case State::Loading:
        if (entered || !trivia.didReceiveTriviaData())
            break;
        return setNext(State::Showing);
    case State::Showing:
        if (entered)
            showQuestion();
        return;
    case State::ToLobby:
        if (entered) {
            log("showLobby()");
            GameApplication::transitionToActiveLobby();
        } else {
            setNext(State::Left);
        }
        return;
    case State::Left: return;
    }
    if (!entered)
        return;
    m_panel->setVisible(true);
    setButtonsEnabled(false);
    trivia.requestTriviaData(m_index, "");
}

void TriviaReviewScene::showQuestion()
{
    const TriviaQuestion_t& shown = TriviaManager::getInstance()->getTriviaData();
    const std::string texts[] = {shown.question, shown.followup, shown.answer_a, shown.answer_b, shown.answer_c,
        shown.answer_d, std::to_string(m_index)};
    for (size_t i = 0; i < m_labels.size(); ++i)
        if (m_labels[i])
            m_labels[i]->setText(texts[i]);
    setButtonsEnabled(true);
}
