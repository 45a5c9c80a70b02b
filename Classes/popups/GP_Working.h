#pragma once

#include "popups/GenericPanel.h"

// Shows that something is under way. Whoever made it closes it.
class GP_Working : public GenericPanel {
public:
    static std::shared_ptr<GP_Working> create(const std::string& folder, Vec2 position);

    std::string getPanelFilename() const override { return "panel_prize_working.csb"; }
    void panelPresented() override;

protected:
    using GenericPanel::GenericPanel;
};
