#pragma once

#include "popups/HUDPopup.h"

// The weekly gift for social players. Guests are asked to sign in instead, once each Friday.
class HUDFBFriday : public HUDPopup {
public:
    static std::shared_ptr<HUDFBFriday> create(int tabId) { return initialised(new HUDFBFriday(tabId)); }

    bool configurePanel(const std::shared_ptr<Node>& layout) override;
    bool loadButtons(const std::shared_ptr<Node>& node) override;
    void buttonListener(Widget& sender, WidgetEvent event) override;
    void slideOut() override;
    void slideIn() override;

private:
    using HUDPopup::HUDPopup;
    void collect();
    void signIn();

    int m_gift = 2000; // Coins.
};
