#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "poker/CardBaseScene.h"
#include "poker/CardDeck.h"
#include "poker/HandCounts.h"

class Button;
class CardHand;
struct Touch;

enum class PokerState : uint32_t {
    Init,
    Idle,
    Deal = 4,
    Dealt,
    Hold,
    Draw,
    Pause,
    Payout,
    MoreHands,
    FewerHands,
    ApplyHandCount,
};

// Draw poker for one, three, five or ten hands at once. All of them begin with the same five cards; each draws its own.
class CardPokerScene : public CardBaseScene {
public:
    // Null when the game can't be played.
    static std::shared_ptr<CardPokerScene> createc(const std::string& game, const std::string& folder,
        const std::string& specsFile, const std::shared_ptr<ConfigManager>& cardConfig);
    ~CardPokerScene() override;

    // Set-up and input.
    bool setupForGame(const std::string& game, const std::string& folder, const std::string& specsFile,
        const std::shared_ptr<ConfigManager>& cardConfig) override;
    bool loadScene() override;
    bool loadButtons(const std::shared_ptr<Node>& root) override;
    bool loadLabels(const std::shared_ptr<Node>& root) override;
    void buttonListener(Widget& sender, WidgetEvent event) override;
    void setButtonsEnabled(bool isEnabled) override;
    void returnToLobby() override;
    virtual void configureHoldListener();
    virtual bool onTouchesBegan(const Touch& touch);
    virtual void onTouchesMoved(const Touch& touch);
    virtual void onTouchesEnded(const Touch& touch);
    virtual void onTouchesCancelled(const Touch& touch);

    // Pay tables: the first one whose lowest wager is reached counts.
    virtual bool loadPaytables();
    virtual void configurePaytables();
    virtual void configurePaytable(const std::shared_ptr<Node>& holder); // The holder may be null.
    virtual void populatePaytable(const std::shared_ptr<Node>& holder, const std::string& tableKey);

    // The best pay of a hand, "" for none: the first in the table's order that the hand holds.
    virtual void loadPayFunctions();
    virtual std::string evalHand(CardHand& hand);
    virtual bool evalPay(const std::string& payName) const; // Of the hand that was counted last.

    // The play.
    void update(float seconds) override;
    void stateEngine();
    virtual bool state_init(bool entered);
    virtual bool state_idle(bool entered);
    int64_t getTotalWager() const override;
    float computeRollupTime() const override;
    virtual void playHandWinSound(int64_t betPerHand, int64_t pay);

protected:
    CardPokerScene() = default;

private:
    struct HandResult {
        std::string payName {};
        int64_t pay = 0;
    };
    using PayFunction = bool (HandCounts::*)() const;
    using Holders = std::vector<std::shared_ptr<Node>>;

    void setNext(PokerState state) { m_state.setNext(static_cast<uint32_t>(state)); }
    bool isHolding() const { return m_state.current() == static_cast<uint32_t>(PokerState::Hold); }

    // Layout.
    bool loadHolders();
    bool findHolder(const std::string& name, Holders& holders) const;
    void addHoldAreas();
    void showWager();
    void changeBet(int step, const char* sound);
    void showHelp();
    void showVIP();

    // The states.
    void runState(PokerState state, bool entered);
    void state_deal(bool entered);
    void state_dealt(bool entered);
    void state_draw(bool entered);
    void state_payout(bool entered);
    void state_change_hands(int step);
    void state_apply_hand_count(bool entered);

    // Hands.
    int getHandCount() const;
    void incrementHandCountIndex(int step);
    void applyHandCount();
    void configureOneHand();
    void configureMultiHand(const Holders& holders);
    std::shared_ptr<CardHand> createHand(const Holders& holders, size_t first);
    void removeAllHands();
    void hideHeldIndicators();
    void deal(CardHand& hand);
    void drawCards(CardHand& hand);
    HandResult payOf(CardHand& hand);
    void presentHand(CardHand& hand, const std::vector<int>& cardDelays);
    void checkWager();

    // Holding.
    int getTouchedCardIndex(Vec2 location) const; // -1 for none.
    void touchHoldCard(int finger, int index); // Each card once while the finger is down.
    void holdCard(CardHand& hand, int index);

    // Paying.
    void reportWin(int64_t win) const; // To the boards.
    void startRollup();

    Holders m_oneHandHolders; // Of the player's own hand.
    Holders m_threeHandHolders; // Of the further hands, five for each.
    Holders m_fiveHandHolders;
    Holders m_tenHandHolders;
    Holders m_heldIndicators;
    std::vector<std::shared_ptr<Button>> m_holdButtons;
    std::vector<int> m_dealDelay; // Milliseconds by the player's spin style, like the next two.
    std::vector<int> m_startDealDelay;
    std::vector<int> m_handDelay;

    std::shared_ptr<Node> m_paytableLeft;
    std::shared_ptr<Node> m_paytableRight;
    std::map<std::string, PayFunction> m_payFunctions; // By pay name.
    std::map<std::string, int64_t> m_payValues; // For each coin bet on a hand.
    std::vector<std::string> m_payOrder;
    HandCounts m_counts;

    std::string m_deckName;
    std::optional<CardDeck> m_deck;
    std::vector<std::shared_ptr<CardHand>> m_hands; // The player's own first.
    std::vector<HandResult> m_results; // Of the draw, in the order of the hands.
    size_t m_handCountIndex = 0;
    size_t m_drawHandIndex = 0;
    uint32_t m_rollupSoundIndex = 0;
    std::map<int, std::vector<bool>> m_touchStartHolds; // What was held when each finger came down.
};
