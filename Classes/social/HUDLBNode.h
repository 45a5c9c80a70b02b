#pragma once

#include <string>

#include "engine/Node.h"
#include "player/Leaderboards.h"

class Text;

// One row of a leaderboard: place, name, value, and the game's badge where the board has one. The player's VIP card and
// colours, and the picture, come later.
class HUDLBNode : public Node {
public:
    // Null when the row's layout can't be shown.
    static std::shared_ptr<HUDLBNode> create(const LBLevel& leader);
    static std::shared_ptr<HUDLBNode> create(const LBTrophy& leader);
    static std::shared_ptr<HUDLBNode> create(const LBWin& leader);
    static std::shared_ptr<HUDLBNode> create(const LBWinX& leader);
    static std::shared_ptr<HUDLBNode> create(const LBTrivia& leader);

    Size rowSize() const; // Of its bar.
    void resultVIPTier(int tier) { configureVIP(tier); }

private:
    struct Look {
        const char* layout;
        const char* valueLabel;
        std::string value;
        std::string game {}; // Empty without a badge.
        bool keepsColors = false; // Of place and value, whatever the tier.
    };
    static std::shared_ptr<HUDLBNode> create(const LBPlayer& leader, const Look& look);
    bool configPanel(const LBPlayer& leader, const Look& look);
    std::shared_ptr<Text> addText(const std::string& name, const std::string& text) const; // Null without the label.
    void addBadge(const std::string& game) const;
    void configureVIP(int tier);
    static void setVIPColor(const std::shared_ptr<Text>& label, int tier);

    std::shared_ptr<Node> m_bar;
    std::shared_ptr<Node> m_vipNode;
    std::shared_ptr<Text> m_name;
    std::shared_ptr<Text> m_rank;
    std::shared_ptr<Text> m_value;
    bool m_keepsColors = false;
};
