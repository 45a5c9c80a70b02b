#pragma once

#include <memory>

#include "prizes/Prize.h"
#include "prizes/ShippingForm.h"

class HUDMultistorePanel;

// Asks where a prize of the store is to be sent, and orders it.
class GP_ShippingForm : public ShippingForm {
public:
    static std::shared_ptr<GP_ShippingForm> create(
        const std::string& folder, Vec2 position, const std::weak_ptr<HUDMultistorePanel>& store, const Prize& prize);

    std::string getPanelFilename() const override { return "panel_shipping_form.csb"; }

protected:
    GP_ShippingForm(const std::string& folder, Vec2 position, std::weak_ptr<HUDMultistorePanel> store, Prize prize);
    void onAddressSaved() override;

private:
    std::weak_ptr<HUDMultistorePanel> m_store;
    Prize m_prize;
};
