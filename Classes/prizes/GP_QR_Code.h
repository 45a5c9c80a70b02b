#pragma once

#include <memory>
#include <string>

#include "popups/GenericPanel.h"

class Sprite;

// The text as a QR code whose modules are this many units wide, on the light edge that readers need. Null without one.
std::shared_ptr<Sprite> createQRCode(const std::string& text, float scale);

// The player's code on the whole screen, for staff to scan. A tap anywhere closes it.
class GP_QR_Code : public GenericPanel {
public:
    static std::shared_ptr<GP_QR_Code> create(const std::string& folder, Vec2 position);

    std::string getPanelFilename() const override { return "popup_qrcode.csb"; }
    bool configurePanel(const std::shared_ptr<Node>& layout) override;

protected:
    using GenericPanel::GenericPanel;
};
