#pragma once

#include <span>

#include "lobby/LobbySlotScene.h"

// What both editions' slot lobbies share: offers, timers, the way to the cards, and the popups that are due when the
// player arrives. An edition is its checks in their order, and its reminders.
class LobbyBrandSlotScene : public LobbySlotScene {
public:
    bool loadButtons(const std::shared_ptr<Node>& root) override;
    void buttonListener(Widget& sender, WidgetEvent event) override;
    bool loadScene() override;
    bool setupSceneRootNode(const std::shared_ptr<Node>& root) override;

    bool state_idle(bool entered) override; // Follows what the player joins and buys here.

    // Shows the popup of the first check that fires, then an offer, then what others have queued.
    void checkPopups() override;

protected:
    using Check = bool (LobbyBrandSlotScene::*)(); // True when it has shown something and the others wait.
    using LobbySlotScene::LobbySlotScene;
    virtual std::span<const Check> arrivalChecks() const = 0;
    virtual void sendReminders() const = 0;
    // After so many days without a visit, addressed to the player by first name.
    static void remind(const char* id, int days, const std::string& text);

    bool checkJoinVIP();
    void repeatCheckJoinVIP();
    bool checkPrizeWheel();
    bool checkShowVIP();
    bool checkThanksFB();
    bool checkAppRate();
    bool checkFBFriday();
    bool checkRareze();
    bool checkShowStore();
    bool checkLoginFB();
    bool checkFBInvite();
    bool checkFBFriends();
    bool checkBells();
    bool checkPinch();
    bool checkCoupon();
    void checkIcebreaker();

    std::shared_ptr<Widget> m_prevLobbyButton; // Null when the layout lacks it.

private:
    bool queue(int popup);

    bool m_isJoiningVIP = false; // As the check saw it last, which repeats itself while he is.
};
