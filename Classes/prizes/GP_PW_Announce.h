#pragma once

#include "popups/GenericPanel.h"

// Invites a VIP player to the question of the day that leads to the big prize wheel.
class GP_PW_Announce : public GenericPanel {
public:
    static std::shared_ptr<GP_PW_Announce> create(const std::string& folder, Vec2 position);

    std::string getPanelFilename() const override { return "popup_pw_announce.csb"; }
    bool configurePanel(const std::shared_ptr<Node>& layout) override;
    bool loadButtons(const std::shared_ptr<Node>& node) override;
    void buttonListener(Widget& sender, WidgetEvent event) override;

protected:
    using GenericPanel::GenericPanel;
};
