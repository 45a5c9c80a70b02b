#pragma once

#include <string>

#include "base/StateTimer.h"
#include "base/StateVariable.h"
#include "engine/Node.h"

class AchCollectTimer;
class HUDAchievements;
class Text;
class Timeline;
class TouchListener;

// One slot's tile in a trophy room: what was achieved there, and the trophy once all nine are. Its own player collects
// coins for it again and again, until the trophy has paid its share; a tap shows the nine in detail.
class SlotTrophyNode : public Node {
public:
    static std::shared_ptr<SlotTrophyNode> createtrophy(const std::string& ownerUUID, const std::string& basePath,
        const std::string& slot, const std::string& sceneFile, HUDAchievements& room); // Null without its scene.
    void setDownloadFile(const std::string& file) { m_detailFile = file; }

    void collecting(); // Counted before it is paid; the last one ends the trophy.
    void collected(); // It has been shown.
    void update(float) override { stateEngine(); }

private:
    SlotTrophyNode(std::string ownerUUID, std::string slot, HUDAchievements& room);
    bool build(const std::string& folder, const std::string& sceneFile);
    void configureScene();
    void stateEngine();
    void configureAchievements();
    void showTrophy(int total);
    void inviteToTrophy();
    void clearTrophy();
    void updateLabels();
    void addEvents();
    void showDetails();
    bool hasPaidAll() const;
    std::shared_ptr<Node> part(const char* name) const { return m_root->getChildByName(name); }
    void show(const char* name, bool isVisible) const;
    void showText(const char* name, const std::string& text) const;

    std::string m_owner;
    std::string m_slot;
    std::string m_detailFile; // Empty for the slot's usual one.
    HUDAchievements& m_room; // Holds the tile.
    int m_collectionLimit;
    bool m_isOwn;
    std::shared_ptr<Node> m_root;
    std::shared_ptr<Timeline> m_timeline;
    std::shared_ptr<AchCollectTimer> m_collectTimer; // Null without a trophy to collect.
    std::shared_ptr<TouchListener> m_touches;
    StateVariable m_state;
    StateTimer m_timer;
};
