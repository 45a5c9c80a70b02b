#pragma once

#include "popups/HUDPopup.h"

// Invites a guest to sign in with the social network.
class HUDLogin : public HUDPopup {
public:
    static std::shared_ptr<HUDLogin> create(int tabId);

    bool configurePanel(const std::shared_ptr<Node>& layout) override;
    bool loadButtons(const std::shared_ptr<Node>& node) override;
    void buttonListener(Widget& sender, WidgetEvent event) override;

private:
    using HUDPopup::HUDPopup;
};
