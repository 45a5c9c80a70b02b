#pragma once

#include "popups/HUDFlyingPopup.h"

// Celebrates something that the player may share: by ticking a box before closing the popup with its button.
class HUDSharePopup : public HUDFlyingPopup {
public:
    bool configurePanel(const std::shared_ptr<Node>& layout) override;
    bool loadButtons(const std::shared_ptr<Node>& node) override;
    void buttonListener(Widget& sender, WidgetEvent event) override;

protected:
    using HUDFlyingPopup::HUDFlyingPopup;
    virtual bool mayShare() const { return true; } // Whether the box is there at all.
    virtual void share() const = 0;

private:
    void setSharing(bool isSharing);

    std::shared_ptr<Node> m_checkMark;
    bool m_isSharing = false;
};
