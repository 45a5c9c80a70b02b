#pragma once

#include <cstdint>
#include <string>

#include "engine/Node.h"

// A friend who plays too, as the look-up finds them.
struct FriendPlayer {
    std::string uuid {};
    std::string socialID {};
    std::string name {};
    int level = 0;
    int64_t credits = 0;
};

// One row of the friends panel. Its button opens the friend's trophy room.
class HUDFriendNode : public Node {
public:
    static std::shared_ptr<HUDFriendNode> create(const FriendPlayer& player); // Null without its layout.
    int level() const { return m_player.level; }
    Size rowSize() const { return m_panel->contentSize(); }

private:
    explicit HUDFriendNode(const FriendPlayer& player)
        : m_player(player)
    {
    }
    bool configPanel();
    void showText(const std::string& label, const std::string& text) const;

    FriendPlayer m_player;
    std::shared_ptr<Node> m_panel;
};
