#pragma once

#include <memory>
#include <string>

#include "prizes/FormPanel.h"
#include "prizes/Prize.h"

class HUDMultistorePanel;

int numberIn(const std::string& text); // With which it begins; 0 without one.

// Asks who will collect a prize in person, and orders it.
class GP_RedeemForm : public FormPanel {
public:
    static std::shared_ptr<GP_RedeemForm> create(
        const std::string& folder, Vec2 position, const std::weak_ptr<HUDMultistorePanel>& store, const Prize& prize);

    std::string getPanelFilename() const override { return "panel_redeem_form.csb"; }

protected:
    GP_RedeemForm(const std::string& folder, Vec2 position, std::weak_ptr<HUDMultistorePanel> store, Prize prize);
    void onConfirmed() override;

private:
    static std::span<const Field> playerFields();

    std::weak_ptr<HUDMultistorePanel> m_store;
    Prize m_prize;
};
