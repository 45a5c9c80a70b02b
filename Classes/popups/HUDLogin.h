#pragma once

#include "popups/HUDPanel.h"

// Invites a guest to sign in with the social network.
class HUDLogin : public HUDPanel {
public:
    static std::shared_ptr<HUDLogin> create(int tabId);

    bool configurePanel(const std::shared_ptr<Node>& layout) override;
    bool loadButtons(const std::shared_ptr<Node>& node) override;
    void buttonListener(Widget& sender, WidgetEvent event) override;

private:
    using HUDPanel::HUDPanel;
};
