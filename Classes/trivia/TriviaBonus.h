#pragma once

#include <array>
#include <optional>

#include "bonus/SlotBonus.h"
#include "trivia/FillTransition.h"
#include "trivia/TriviaPays.h"
#include "trivia/TriviaQuestion.h"

enum class TriviaPlayState : uint32_t {
    Init,
    PresentQuestion,
    PresentPrize,
    PresentAnswers,
    WaitChoice,
    EvaluateChoice,
    Wrong,
    Right,
    PresentFollowup,
    PrizeWheel,
    Done,
};

enum class TriviaButtonState { Up, Down, Disabled, Blinking };

enum TriviaWidgetTag : int {
    TriviaButtonA = 11001, // B to D follow.
    TriviaWinMeter = 11005,
    TriviaCreditsMeter,
    TriviaRightMeter,
    TriviaWrongMeter,
    TriviaQuestionLabel,
    TriviaLabelA, // B to D follow.
    TriviaFollowupLabel = 11014,
    TriviaYouWonMeter,
    TriviaVIPCard,
};

// One question with four answers, of which the player picks until the right one is found. Each wrong one lowers the
// prize; a run always pays. The kinds differ in where the question and the prize come from, and where the prize goes.
class TriviaBonus : public SlotBonus {
public:
    using SlotBonus::SlotBonus;

    bool loadSpecData() override;
    bool isQoD() const { return m_triviaMode == "QoD"; }

    std::shared_ptr<Node> getBonusLayer() const override;
    void addBonusNode(const std::shared_ptr<Node>& node) override;
    void showBonusScene() override;
    void removeBonusScene() override;
    void configureBonusScene() override;
    void handleButton(Widget& sender, WidgetEvent event) override;
    bool loadButtons(const std::shared_ptr<Node>& root) override;
    bool loadLabels(const std::shared_ptr<Node>& root) override;
    bool showMessageOut() override;
    virtual void setButtonState(int button, TriviaButtonState state);
    virtual void disableButtons();
    virtual void enableButtons(); // But not those that were wrong.

    bool slotbonus_init(bool entered) override;
    bool slotbonus_present(bool entered) override;
    bool slotbonus_setup(bool entered) override;
    bool slotbonus_play(bool entered) override;
    bool slotbonus_celebrate(bool entered) override;
    bool slotbonus_depart(bool entered) override;

    // The question: false ends it. Each state is asked once a frame; false goes on to the next.
    virtual bool playTrivia();
    virtual bool playTrivia_init(bool entered);
    virtual bool playTrivia_present_question(bool entered);
    virtual bool playTrivia_present_prize(bool entered);
    virtual bool playTrivia_present_answers(bool entered);
    virtual bool playTrivia_wait_choice(bool entered);
    virtual bool playTrivia_evaluate_choice(bool entered);
    virtual bool playTrivia_wrong(bool entered);
    virtual bool playTrivia_right(bool entered);
    virtual bool playTrivia_present_followup(bool entered);
    virtual bool playTrivia_prizewheel(bool) { return false; }
    virtual bool playTrivia_done(bool entered);

protected:
    static constexpr int kMostGuesses = 3;
    virtual std::optional<TriviaQuestion_t> receivedQuestion() const = 0; // None until it is there.
    virtual int64_t shownPrize(int wrongGuesses) const = 0; // Before the answer.
    virtual int64_t paidPrize(int wrongGuesses) const { return shownPrize(wrongGuesses); }
    virtual int64_t consolationPrize() const { return shownPrize(3); }
    virtual void settle(int64_t prize) { m_bonusWin = prize; } // Once in a run.
    virtual void endWithoutQuestion() { }
    virtual std::string prizeText(int64_t) const { return ""; } // Empty: the meter's own.
    virtual void decoratePrize() { } // Once its meter stands still.

    int openTriviaStop(int& stop, int row, bool isOfTheDay); // In the result; asks for its question.
    void setPlayNext(TriviaPlayState state) { m_playState.setNext(static_cast<uint32_t>(state)); }
    uint32_t playTriviaSound(const char* name, bool isLooping = false) const;
    void showMarker(const std::shared_ptr<Node>& marker, float inSeconds, float seconds, float outSeconds);
    void fadeInLabel(int tag, float seconds) const;
    void shuffleAnswers();
    void showAnswer(int button);
    void showChoose();
    bool isRight(int button) const { return button >= 0 && m_answerOrder[static_cast<size_t>(button)] == 0; }

    std::string m_database;
    std::string m_triviaMode; // "InGame" or "QoD".
    TriviaPays m_pays;
    FillTransition m_fill;
    std::string m_triviaFolder; // Of the sounds.
    bool m_isCovered = false; // The screen, while the question is awaited.

    TriviaQuestion_t m_question;
    int m_guesses = 0; // Judged so far.
    int m_chosenAnswer = -1; // The button's number.
    int m_firstGuess = 0; // The answer's, as the question lists them.
    std::array<int, 4> m_answerOrder {}; // The answer on each button; 0 is the right one.
    std::shared_ptr<Node> m_categoryPage;

private:
    const std::string& answer(int number) const;
    void showPage();
    void judgeChoice();
    void rollUpWin() const;

    bool m_rollsUpCredits = false;
    bool m_showsBadges = false;
    bool m_showsBackground = false;
    bool m_areAnswersPresented = false;
    uint32_t m_loopSound = 0;
    std::array<TriviaButtonState, 4> m_buttonStates {};
    std::array<std::array<std::shared_ptr<Node>, 3>, 4> m_buttonPictures; // Up, down, disabled.
    std::array<std::shared_ptr<Widget>, 4> m_answerButtons;
    std::shared_ptr<Node> m_rightSmall; // Markers; null in a layout without them.
    std::shared_ptr<Node> m_wrongSmall;
    std::shared_ptr<Node> m_bigRight;
    std::shared_ptr<Node> m_bigWrong;
    std::shared_ptr<Node> m_choose;
    std::shared_ptr<Node> m_chooseAgain;
};
