#pragma once

#include <memory>

class LayoutPanel;
class Node;

// What a level brings, in the four places that a panel has for it: "node_prize_1" takes a badge, "label_prize_1" a
// text, and so on. Places left over are empty and, as "prize_1" and so on, hidden: all, while the level's row is on its
// way.
bool bindLevelPrizes(LayoutPanel& panel, const std::shared_ptr<Node>& node, int firstTag); // False without a node.
void showLevelPrizes(LayoutPanel& panel, const std::shared_ptr<Node>& node, int level, int firstTag, int maxWidth);
