#pragma once

#include "popups/HUDPopup.h"

// Shows that two fingers zoom the lobby. Once is enough for a run of the app.
class HUDPinchPanel : public HUDPopup {
public:
    static std::shared_ptr<HUDPinchPanel> create(int tabId);

    bool configurePanel(const std::shared_ptr<Node>& layout) override;

private:
    using HUDPopup::HUDPopup;
};
