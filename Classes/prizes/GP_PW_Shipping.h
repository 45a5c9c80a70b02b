#pragma once

#include "prizes/ShippingForm.h"

// Asks where to send what the big prize wheel has given. The wheel's flow orders it afterwards.
class GP_PW_Shipping : public ShippingForm {
public:
    static std::shared_ptr<GP_PW_Shipping> create(const std::string& folder, Vec2 position);

    std::string getPanelFilename() const override { return "popup_pw_shipping.csb"; }
    bool configurePanel(const std::shared_ptr<Node>& layout) override;
    void buttonListener(Widget& sender, WidgetEvent event) override;
    void resetSure(bool isSure);

protected:
    using ShippingForm::ShippingForm;
    void onAddressSaved() override { dismissPanel(); }
};
