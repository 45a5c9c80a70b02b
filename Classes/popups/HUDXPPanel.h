#pragma once

#include "popups/HUDPanel.h"

// What the player is working towards: the next level, the experience still missing and what the level brings.
class HUDXPPanel : public HUDPanel {
public:
    static std::shared_ptr<HUDXPPanel> create(int tabId);

    bool configurePanel(const std::shared_ptr<Node>& layout) override;
    bool loadLabels(const std::shared_ptr<Node>& node) override;

private:
    using HUDPanel::HUDPanel;
};
