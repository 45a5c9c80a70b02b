#pragma once

#include <string>
#include <vector>

#include "slot/HelpScreen.h"

class ZoomView;

// A slot's help in pages: pictures or layouts that the player turns, moves and enlarges.
class HelpNode : public HelpScreen {
public:
    // Files are found in the slot's folder. Null without a dashboard, its three buttons or a page to show.
    static std::shared_ptr<HelpNode> create(const std::string& dashboard, std::vector<std::string> screens,
        const SlotConfigData& config, const std::string& font);

    bool loadButtons(const std::shared_ptr<Node>& dashboard) override;
    void showPage(int index); // No such page: nothing changes.

protected:
    void pressed(int tag) override;

private:
    using HelpScreen::HelpScreen;
    bool loadDashboard(const std::string& file);

    std::vector<std::string> m_screens;
    std::shared_ptr<ZoomView> m_pageView;
    int m_page = 0;
};
