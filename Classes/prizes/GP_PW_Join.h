#pragma once

#include "popups/GenericPanel.h"

// Tells a player without VIP level what the big prize wheel gives, and offers to join.
class GP_PW_Join : public GenericPanel {
public:
    static std::shared_ptr<GP_PW_Join> create(const std::string& folder, Vec2 position);

    std::string getPanelFilename() const override { return "popup_pw_join.csb"; }
    bool configurePanel(const std::shared_ptr<Node>& layout) override;
    bool loadButtons(const std::shared_ptr<Node>& node) override;
    void buttonListener(Widget& sender, WidgetEvent event) override;

protected:
    using GenericPanel::GenericPanel;
};
