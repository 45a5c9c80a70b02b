#pragma once

#include "popups/HUDPanel.h"

// The base of the popups that the queue shows: closing one brings the next. They don't make the HUD busy.
class HUDPopup : public HUDPanel {
public:
    void slideOut() override;
    void slideIn() override;

protected:
    using HUDPanel::HUDPanel;
};
