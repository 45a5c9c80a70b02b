#pragma once

#include "popups/GenericPanel.h"

// Converts a balance of the old economy, once, the moment it is made: a hundred new coins for each old one.
class GP_InflateEconomy : public GenericPanel {
public:
    static std::shared_ptr<GP_InflateEconomy> create(const std::string& folder, Vec2 position);

    std::string getPanelFilename() const override { return "economy_node.csb"; }
    bool configurePanel(const std::shared_ptr<Node>& layout) override;
    bool loadLabels(const std::shared_ptr<Node>& node) override;

protected:
    using GenericPanel::GenericPanel;
};
