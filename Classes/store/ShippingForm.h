#pragma once

#include "hud/GenericPanel.h"

// Asks where a real prize is to be sent. OK works once every field that is needed holds something that can be true;
// the address is kept in the player's profile.
class ShippingForm : public GenericPanel {
public:
    std::string getPanelName() const override { return "panel_main"; }
    bool configurePanel(const std::shared_ptr<Node>& layout) override;
    bool loadButtons(const std::shared_ptr<Node>& node) override;
    void buttonListener(Widget& sender, WidgetEvent event) override;
    bool loadFields(const std::shared_ptr<Node>& node) override;
    void presentPanel() override;
    void panelPresented() override;

    void confirmFields(const std::shared_ptr<Node>& panel);
    void saveProfile();

protected:
    using GenericPanel::GenericPanel;
    virtual void onConfirmed() = 0; // The address has been saved.
};
