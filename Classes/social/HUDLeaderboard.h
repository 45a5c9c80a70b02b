#pragma once

#include <cstdint>
#include <vector>

#include "popups/HUDPanel.h"

class HUDLBNode;
class ScrollView;
struct LeaderboardTab;

// The boards of the game's best players, one at a time. Each is fetched anew when it is chosen.
class HUDLeaderboard : public HUDPanel {
public:
    static std::shared_ptr<HUDLeaderboard> create(int tabId) { return initialised(new HUDLeaderboard(tabId)); }
    ~HUDLeaderboard() override;

    bool configurePanel(const std::shared_ptr<Node>& layout) override;
    bool loadButtons(const std::shared_ptr<Node>& node) override;
    bool loadLabels(const std::shared_ptr<Node>& node) override;
    void buttonListener(Widget& sender, WidgetEvent event) override;
    void slideIn() override;

private:
    explicit HUDLeaderboard(int tabId);
    void showBoard(const LeaderboardTab& board); // As soon as it is loaded, while it is the chosen one.
    void clearLB();
    void placeRows();
    void stopMusic();

    const LeaderboardTab* m_board;
    std::vector<std::shared_ptr<HUDLBNode>> m_rows;
    std::shared_ptr<ScrollView> m_scrollView;
    std::shared_ptr<Node> m_activeHighlight; // On the chosen board's button; null in a layout without it.
    uint32_t m_music = 0;
};
