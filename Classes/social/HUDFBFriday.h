#pragma once

#include "popups/HUDPanel.h"

// The weekly gift for social players. Guests are asked to sign in instead, once each Friday.
class HUDFBFriday : public HUDPanel {
public:
    static std::shared_ptr<HUDFBFriday> create(int tabId); // Null once this Friday's is used.

    bool configurePanel(const std::shared_ptr<Node>& layout) override;
    bool loadButtons(const std::shared_ptr<Node>& node) override;
    void buttonListener(Widget& sender, WidgetEvent event) override;
    void slideOut() override;
    void slideIn() override;

private:
    using HUDPanel::HUDPanel;
    void collect();
    void signIn();

    int m_gift = 2000; // Coins.
};
