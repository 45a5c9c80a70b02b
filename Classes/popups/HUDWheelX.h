#pragma once

#include <string>

#include "popups/HUDPanel.h"

// Offers a wheel spin for money. Buying leaves the offer open behind whatever the purchase shows.
class HUDWheelX : public HUDPanel {
public:
    static std::shared_ptr<HUDWheelX> create(int tabId, const std::string& productId);

    bool loadButtons(const std::shared_ptr<Node>& node) override;
    void buttonListener(Widget& sender, WidgetEvent event) override;

private:
    HUDWheelX(int tabId, std::string productId);

    std::string m_productId;
};
