#pragma once

#include "popups/GenericPanel.h"

// Tells that a spin of the big prize wheel was earned.
class GP_PW_Earned : public GenericPanel {
public:
    static std::shared_ptr<GP_PW_Earned> create(const std::string& folder, Vec2 position);

    std::string getPanelFilename() const override { return "popup_pw_earned.csb"; }
    bool configurePanel(const std::shared_ptr<Node>& layout) override;
    void presentPanel() override;
    void panelPresented() override;
    void dismissPanel() override;

protected:
    using GenericPanel::GenericPanel;

private:
    uint32_t m_sound = 0;
};
