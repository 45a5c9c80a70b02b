#pragma once

#include "vip/JoinAwardPanel.h"

// Welcomes a new VIP member; every way out pays what joining was worth.
class GP_VIP_Joined : public JoinAwardPanel {
public:
    static std::shared_ptr<GP_VIP_Joined> create(const std::string& folder, Vec2 position);

    std::string getPanelFilename() const override { return "panel_vip_joined.csb"; }
    bool loadButtons(const std::shared_ptr<Node>& node) override;
    bool loadLabels(const std::shared_ptr<Node>& node) override;
    void buttonListener(Widget& sender, WidgetEvent event) override;

protected:
    using JoinAwardPanel::JoinAwardPanel;

private:
    void collect();
};
