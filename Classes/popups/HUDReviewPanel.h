#pragma once

#include "popups/HUDPanel.h"

// Asks the player to rate the app in the store.
class HUDReviewPanel : public HUDPanel {
public:
    static std::shared_ptr<HUDReviewPanel> create(int tabId);

    std::string getPanelFilename() const override { return "popup_review.csb"; }
    bool loadButtons(const std::shared_ptr<Node>& node) override;
    void buttonListener(Widget& sender, WidgetEvent event) override;
    void slideIn() override; // Doesn't move the queue on.

private:
    using HUDPanel::HUDPanel;
};
