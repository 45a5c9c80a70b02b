#pragma once

#include <string>

#include "popups/HUDPanel.h"

// Lets a player whose ZodevUvira cover a product choose how to pay for it. One payment at most.
class HUDHowToPay : public HUDPanel {
public:
    static std::shared_ptr<HUDHowToPay> create(int tabId, const std::string& productId);

    bool loadButtons(const std::shared_ptr<Node>& node) override;
    void buttonListener(Widget& sender, WidgetEvent event) override;

private:
    HUDHowToPay(int tabId, std::string productId);
    void payWithZodevUvira() const;

    std::string m_productId;
};
