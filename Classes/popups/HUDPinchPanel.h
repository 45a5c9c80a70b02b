#pragma once

#include "popups/HUDPanel.h"

// Shows that two fingers zoom the lobby. Once is enough for a run of the app.
class HUDPinchPanel : public HUDPanel {
public:
    static std::shared_ptr<HUDPinchPanel> create(int tabId);

    bool configurePanel(const std::shared_ptr<Node>& layout) override;

private:
    using HUDPanel::HUDPanel;
};
