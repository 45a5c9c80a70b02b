#pragma once

#include "popups/HUDPanel.h"

// Asks a guest to sign in with the social network.
class HUDNoFriendsPanel : public HUDPanel {
public:
    static std::shared_ptr<HUDNoFriendsPanel> create(int tabId);

    bool loadButtons(const std::shared_ptr<Node>& node) override;
    void buttonListener(Widget& sender, WidgetEvent event) override;

private:
    using HUDPanel::HUDPanel;
};
