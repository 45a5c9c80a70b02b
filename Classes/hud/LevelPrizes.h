#pragma once

#include <memory>
#include <string>
#include <vector>

class Node;
class Sprite;

// One thing that a new level brings.
struct LevelPrize {
    std::shared_ptr<Sprite> badge {}; // Null when its picture is missing.
    std::string text {};
};

// As many as a panel has places for. What is left over is empty: all, while the level's row is on its way.
constexpr int kLevelPrizes = 4;
std::vector<LevelPrize> levelPrizes(int level);

// Into the panel's node "node_prize_1" for place 0, and so on. Without badge or node nothing happens.
void placeLevelBadge(const std::shared_ptr<Node>& panel, int place, const std::shared_ptr<Sprite>& badge);
