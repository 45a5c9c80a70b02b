#pragma once

#include "popups/HUDVideoPopup.h"

// Offers coins for watching a video.
class HUDRVIntro : public HUDVideoPopup {
public:
    static std::shared_ptr<HUDRVIntro> create(int tabId, const std::string& placement);

    bool loadButtons(const std::shared_ptr<Node>& node) override;
    void buttonListener(Widget& sender, WidgetEvent event) override;
    void slideOut() override;

private:
    using HUDVideoPopup::HUDVideoPopup;
    void addEffects();
    void watch();
};
