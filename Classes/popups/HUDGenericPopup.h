#pragma once

#include "popups/HUDPanel.h"

// A message with a close button.
class HUDGenericPopup : public HUDPanel {
public:
    static std::shared_ptr<HUDGenericPopup> create(int tabId) { return initialised(new HUDGenericPopup(tabId)); }

protected:
    using HUDPanel::HUDPanel;
};
