#pragma once

#include "popups/HUDPanel.h"

// Celebrates something that the player has achieved. On closing it flies to where the HUD keeps such things.
class HUDFlyingPopup : public HUDPanel {
public:
    void slideOut() override; // Without the opening sound: each has one of its own.
    void slideIn() override;

protected:
    using HUDPanel::HUDPanel;
    virtual std::shared_ptr<Node> home() const { return nullptr; } // Null: it shrinks where it is.
};
