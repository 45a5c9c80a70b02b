#pragma once

#include "popups/HUDSharePopup.h"

// An epic win, which any player may share.
class HUDEpicWin : public HUDSharePopup {
public:
    static std::shared_ptr<HUDEpicWin> create(int tabId);

private:
    using HUDSharePopup::HUDSharePopup;
    void share() const override;
};
