#pragma once

#include "trivia/TriviaBonus.h"

// The question that comes up after a spin, by chance. It asks for itself and pays by itself.
class SlotBonusTriviaTsm : public TriviaBonus {
public:
    using TriviaBonus::TriviaBonus;

    bool loadSpecData() override;
    void reset(const bonusevent* event, int triggerStop, int startStop) override;
    int64_t evaluate(SlotResultSet& result, SeededRNG& random, int& stop, SymbolName triggerSymbol, int triggerCount,
        const std::vector<int>& countsByReel) override;
    void receivedTrivia(const TriviaQuestion_t& question);

    bool slotbonus_trigger(bool entered) override;
    bool slotbonus_present(bool entered) override;
    void showBonusScene() override;
    bool playTrivia_done(bool entered) override;

protected:
    std::optional<TriviaQuestion_t> receivedQuestion() const override { return m_received; }
    int64_t shownPrize(int wrongGuesses) const override;
    int64_t paidPrize(int wrongGuesses) const override;
    int64_t consolationPrize() const override;
    void settle(int64_t prize) override;

private:
    int64_t fullPrize() const;
    void payWin();

    std::optional<TriviaQuestion_t> m_received; // None while the run waits for it.
    std::shared_ptr<SlotBonusTriviaTsm> m_asking; // A link to this that ends with the wait: late answers find nobody.
};
