#pragma once

#include "trivia/TriviaBonus.h"

class Sprite;

// The question that a slot's triggers bring, and the question of the day. What it pays is added to the play's win.
class SlotBonusTrivia : public TriviaBonus {
public:
    using TriviaBonus::TriviaBonus;
    static int64_t leastPrizeOfTheDay(); // What three wrong answers pay, too.

    int64_t evaluate(SlotResultSet& result, SeededRNG& random, int& stop, SymbolName triggerSymbol, int triggerCount,
        const std::vector<int>& countsByReel) override; // 0: the answer decides.
    bool slotbonus_trigger(bool entered) override;
    void configureBonusScene() override;
    void handleButton(Widget& sender, WidgetEvent event) override;
    bool playTrivia_init(bool entered) override;
    bool playTrivia_present_prize(bool entered) override;
    bool playTrivia_prizewheel(bool entered) override;
    bool playTrivia_done(bool entered) override;

protected:
    std::optional<TriviaQuestion_t> receivedQuestion() const override;
    int64_t shownPrize(int wrongGuesses) const override;
    int64_t paidPrize(int wrongGuesses) const override;
    int64_t consolationPrize() const override;
    void settle(int64_t prize) override;
    void endWithoutQuestion() override;
    std::string prizeText(int64_t prize) const override;
    void decoratePrize() override;

private:
    void findPrizeRecord(int stop);
    void addVIPCard();
    bool winsPrizeWheel() const;
    void removePrizeWheelIcon();

    windata* m_prizeRecord = nullptr; // In the result, on the question's stop.
    std::shared_ptr<Sprite> m_prizeWheelIcon; // Null while it isn't shown.
};
