#pragma once

#include "popups/HUDPanel.h"

class Slider;

// Spin speed, volume, sign-in and the app's web pages.
class HUDSettings : public HUDPanel {
public:
    static std::shared_ptr<HUDSettings> create(int tabId);

    bool loadButtons(const std::shared_ptr<Node>& node) override;
    bool loadLabels(const std::shared_ptr<Node>& node) override;
    void buttonListener(Widget& sender, WidgetEvent event) override;
    virtual void refreshSpinStyleButtons(); // The chosen one can't be chosen again.

private:
    using HUDPanel::HUDPanel;
    void percentChangedEvent(Widget& sender, WidgetEvent event);
    void showVolume(const Slider& slider) const;
    void showSocialButtons(const std::shared_ptr<Node>& node) const;
    void chooseSpinStyle(int style);
    void logIn();
    void logOut();
};
