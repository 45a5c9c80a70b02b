#pragma once

#include "vip/JoinAwardPanel.h"

// Offers to join the VIP programme.
class GP_VIP_Join : public JoinAwardPanel {
public:
    static std::shared_ptr<GP_VIP_Join> create(const std::string& folder, Vec2 position);

    std::string getPanelFilename() const override { return "panel_join_vip.csb"; }
    bool loadButtons(const std::shared_ptr<Node>& node) override;
    bool loadLabels(const std::shared_ptr<Node>& node) override;
    void buttonListener(Widget& sender, WidgetEvent event) override;
    void panelPresented() override;

protected:
    using JoinAwardPanel::JoinAwardPanel;
};
