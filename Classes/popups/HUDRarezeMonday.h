#pragma once

#include <cstdint>

#include "popups/HUDPanel.h"

// Monday's coin gift to members of the VIP programme. Others are invited to join.
class HUDRarezeMonday : public HUDPanel {
public:
    static std::shared_ptr<HUDRarezeMonday> create(int tabId);

    bool configurePanel(const std::shared_ptr<Node>& layout) override;
    bool loadButtons(const std::shared_ptr<Node>& node) override;
    void buttonListener(Widget& sender, WidgetEvent event) override;
    void slideOut() override;
    void slideIn() override;

private:
    using HUDPanel::HUDPanel;
    void collect();
    void join();

    int64_t m_coins = 2000; // Until the layout has shown that it can present the gift.
};
