#pragma once

#include <string>

#include "popups/HUDPopup.h"

// Lets a player whose ZodevUvira cover a product choose how to pay for it. One payment at most.
class HUDHowToPay : public HUDPopup {
public:
    static std::shared_ptr<HUDHowToPay> create(int tabId, const std::string& productId);

    bool loadButtons(const std::shared_ptr<Node>& node) override;
    void buttonListener(Widget& sender, WidgetEvent event) override;

private:
    HUDHowToPay(int tabId, std::string productId);
    void payWithZodevUvira() const;

    std::string m_productId;
};
