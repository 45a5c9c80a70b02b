#pragma once

#include "base/StateTimer.h"
#include "base/StateVariable.h"
#include "shell/LayeredScene.h"

enum class WelcomeStep { Start, Wait, Menu, GuestConfirmation, AutomaticLogin, ChosenLogin, LaunchLoading };

// The first scene of every start: offers the login, or signs in again by itself, and hands over to the loading scene.
class WelcomeScene : public LayeredScene {
public:
    static std::shared_ptr<WelcomeScene> create() { return initialised(new WelcomeScene); }
    bool init() override;
    void update(float seconds) override;

    void refreshMenu(); // Asked for when a login is needed again while this scene runs.
    void continueLogin() { setNext(WelcomeStep::ChosenLogin); }
    bool loadButtons(const std::shared_ptr<Node>& root) override;
    void buttonListener(Widget& sender, WidgetEvent event) override;
    void setButtonsEnabled(bool isEnabled) override;

private:
    WelcomeScene() = default;
    void setNext(WelcomeStep step) { m_step.setNext(static_cast<uint32_t>(step)); }
    void stateEngine();
    void enableMenu(bool isEnabled) { setButtonsEnabled(isEnabled); }
    void pulseButtons();
    void clearButtons();
    void confirmGuest();
    void startLogin(bool isChosen);
    void watchLogin(bool isChosen);
    void launchLoading();
    void showLoading();

    StateVariable m_step;
    StateTimer m_stepTimer;
    float m_elapsed = 0; // Seconds since creation.
};
