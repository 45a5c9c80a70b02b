#pragma once

#include <array>

#include "base/StateVariable.h"
#include "shell/LayeredScene.h"

class Text;
class TextField;

// For those who write the questions: shows them one by one, by their number.
class TriviaReviewScene : public LayeredScene {
public:
    static std::shared_ptr<TriviaReviewScene> create(); // Null without its layouts.

    bool init() override;
    bool loadButtons(const std::shared_ptr<Node>& layout) override;
    virtual bool loadTriviaButtons(const std::shared_ptr<Node>& panel);
    void buttonListener(Widget& sender, WidgetEvent event) override;
    void setButtonsEnabled(bool isEnabled) override; // The panel's four.
    void update(float) override { stateEngine(); }

private:
    enum class State : uint32_t { Idle, Hidden, ReadIndex, Loading, Showing, ToLobby, Left };
    TriviaReviewScene() = default;
    void stateEngine();
    void setNext(State state) { m_state.setNext(static_cast<uint32_t>(state)); }
    void goTo(int64_t index);
    void showQuestion();

    StateVariable m_state;
    std::shared_ptr<Node> m_panel;
    std::shared_ptr<TextField> m_field; // Where the number is typed.
    std::array<std::shared_ptr<Text>, 7> m_labels; // Question, follow-up, answers and number; null when missing.
    int m_index = 0;
};
