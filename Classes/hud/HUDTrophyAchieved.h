#pragma once

#include "hud/HUDFlyingPopup.h"

// A slot's trophy has been earned. A social player may share it.
class HUDTrophyAchieved : public HUDFlyingPopup {
public:
    static std::shared_ptr<HUDTrophyAchieved> create(int tabId);

    bool configurePanel(const std::shared_ptr<Node>& layout) override;
    bool loadButtons(const std::shared_ptr<Node>& node) override;
    void buttonListener(Widget& sender, WidgetEvent event) override;

private:
    using HUDFlyingPopup::HUDFlyingPopup;
    std::shared_ptr<Node> home() const override;
    void setSharing(bool isSharing);

    std::shared_ptr<Node> m_checkMark;
    bool m_isSharing = false;
};
