#pragma once

#include <memory>
#include <optional>
#include <string>

#include "base/StateTimer.h"
#include "minigames/WheelSegmentData.h"
#include "platform/UnconfirmedFile.h"

class GenericPanel;
class Node;
class SAB_Wheel;

enum class PrizeWheelState {
    Init,
    EarnedPopup,
    Pause,
    ShowWheel,
    Spin,
    GetPrize,
    Won,
    Shipping,
    Email,
    ThankYou,
    Done
};

// The way of a real prize, from the earned spin of the big prize wheel to the thanks. The device keeps what the player
// has of it: what is cut short or refused goes on in a lobby. There is one at a time, and it outlives every scene, as
// the cloud answers when it can: no win may draw or send a second prize.
class PrizeWheelFlow {
public:
    static PrizeWheelFlow& get();
    static void keepSpin(); // From the moment that the player has earned it.
    static bool isWaiting(); // A spin, or what it has won.

    void start(const std::shared_ptr<Node>& parent); // With the spin that was earned there.
    void resume(const std::shared_ptr<Node>& parent); // In a lobby, with what waits. What is refused there, only once.
    bool update(); // False when it is over.

    void setPrize(const std::string& code); // Empty when the cloud gave none.
    void setOrdered(bool isOrdered); // Or refused.
    void setContinuing(bool isContinuing) { m_isContinuing = isContinuing; } // False gives the prize up.
    std::shared_ptr<SAB_Wheel> showWheel(const std::shared_ptr<Node>& parent) const;
    void showThankYou();

private:
    PrizeWheelFlow() = default;
    void start(const std::shared_ptr<Node>& parent, const UnconfirmedFile::Entry& prize);
    void enter(PrizeWheelState state);
    void step();
    void waitForWheel();
    void waitForPrize();
    void waitForConsent(const char* forfeitEvent, PrizeWheelState next);
    void askForPrize();
    void showPrize();
    void orderPrize();
    void thank();
    void changePrize(const UnconfirmedFile::Entry& prize);
    void keepStop(WheelSegmentType stop);
    bool isShown() const; // False once the player has left the scene.
    bool isPopupOpen() const;
    bool showPopup(const std::shared_ptr<GenericPanel>& popup); // Whether there is one to wait for.

    std::string m_player;
    UnconfirmedFile::Entry m_prize; // As it is kept; empty when it is over.
    std::weak_ptr<Node> m_parent;
    std::weak_ptr<SAB_Wheel> m_wheel;
    std::weak_ptr<GenericPanel> m_popup;
    PrizeWheelState m_state = PrizeWheelState::Done;
    std::optional<PrizeWheelState> m_next; // From the next update on.
    StateTimer m_timer; // Since the state was entered.
    bool m_isAsking = false; // The cloud, for a prize or with an order.
    bool m_isRetry = false; // The draw was cut short: nobody waits for it.
    bool m_isResumed = false;
    bool m_hasReportedTimeout = false;
    bool m_isContinuing = true;
};
