#pragma once

#include "popups/GenericPanel.h"

// Greets a player in a new VIP tier with its badge, and closes by itself.
class GP_VIP_WelcomeTo : public GenericPanel {
public:
    static std::shared_ptr<GP_VIP_WelcomeTo> create(const std::string& folder, Vec2 position);

    std::string getPanelFilename() const override { return "panel_vip_welcome.csb"; }
    bool configurePanel(const std::shared_ptr<Node>& layout) override;
    void panelPresented() override;
    void tapOut() override { dismissPanel(); }

protected:
    using GenericPanel::GenericPanel;
};
