#pragma once

#include "prizes/FormPanel.h"

// Asks where a real prize is to be sent. The address is kept in the player's profile.
class ShippingForm : public FormPanel {
protected:
    ShippingForm(const std::string& folder, Vec2 position);
    std::string storedText(const std::string& profileKey) const override;
    void onConfirmed() final;
    virtual void onAddressSaved() = 0;
    void saveProfile();

private:
    static std::span<const Field> addressFields();
};
