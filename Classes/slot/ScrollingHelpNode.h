#pragma once

#include <string>

#include "slot/HelpScreen.h"

// A slot's help on one long page that scrolls.
class ScrollingHelpNode : public HelpScreen {
public:
    // Null without the page, its close button, its scroll view or what scrolls in it.
    static std::shared_ptr<ScrollingHelpNode> create(
        const std::string& page, const std::string& scrollPage, Vec2 offset, const SlotConfigData& config);

    bool loadButtons(const std::shared_ptr<Node>& page) override;

protected:
    void pressed(int) override { close(); }

private:
    using HelpScreen::HelpScreen;
    bool setup(const std::string& page, const std::string& scrollPage, Vec2 offset);
};
