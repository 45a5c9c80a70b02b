#pragma once

#include "popups/HUDPopup.h"

// A message with a close button.
class HUDGenericPopup : public HUDPopup {
public:
    static std::shared_ptr<HUDGenericPopup> create(int tabId) { return initialised(new HUDGenericPopup(tabId)); }

protected:
    using HUDPopup::HUDPopup;
};
