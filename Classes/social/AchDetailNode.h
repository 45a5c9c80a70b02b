#pragma once

#include <string>

#include "engine/Node.h"
#include "hud/ScreenCover.h"

// A slot's nine achievements in words, and what the trophy is worth once all are earned.
class AchDetailNode : public Node, public ScreenCover {
public:
    // Null without its scene.
    static std::shared_ptr<AchDetailNode> createdetail(
        const std::string& ownerUUID, const std::string& slot, const std::string& sceneFile);

    bool isOpen() const override { return isOnStage() && m_blockPanel; }

private:
    AchDetailNode() = default;
    bool configureScene(const std::shared_ptr<Node>& root);
    void configureAchievements(const std::string& ownerUUID, const std::string& slot) const;
    void showText(const std::string& label, const std::string& text) const;
    void close();

    std::shared_ptr<Node> m_bars; // Holds a row for each.
    std::shared_ptr<Node> m_blockPanel; // Keeps touches from what lies below.
};
