#pragma once

#include "hud/ScreenCover.h"
#include "widgets/LayoutPanel.h"

// Explains the trivia bonus. Stands on the whole screen and leaves at once.
class HUDTsMPanel : public LayoutPanel, public ScreenCover {
public:
    static std::shared_ptr<HUDTsMPanel> create(); // Null without its layout.
    bool init() override;

    bool configurePanel(const std::shared_ptr<Node>& layout) override;
    bool loadButtons(const std::shared_ptr<Node>& node) override;
    void buttonListener(Widget& sender, WidgetEvent event) override;
    bool isOpen() const override { return isOnStage(); }

private:
    HUDTsMPanel();
};
