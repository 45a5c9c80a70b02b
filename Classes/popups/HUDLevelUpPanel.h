#pragma once

#include "popups/HUDPanel.h"

// Celebrates a new level and shows what it brings.
class HUDLevelUpPanel : public HUDPanel {
public:
    static std::shared_ptr<HUDLevelUpPanel> create(int tabId);

    bool configurePanel(const std::shared_ptr<Node>& layout) override;
    bool loadLabels(const std::shared_ptr<Node>& node) override;
    void slideOut() override; // Without sound: whoever raised the level plays one.
    void slideIn() override;

private:
    using HUDPanel::HUDPanel;
};
