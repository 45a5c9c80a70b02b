#pragma once

#include "widgets/EventTimer.h"

class HUDAchievements;
class SlotTrophyNode;

// Pays a trophy's coins when its countdown has run out. Each collection makes the next one longer.
class AchCollectTimer : public EventTimer {
public:
    // On the widgets of the tile, which owns it as the room owns the tile. Null when it can't be set up.
    static std::shared_ptr<AchCollectTimer> createNameRoot(const std::string& slot, int total,
        const std::shared_ptr<Node>& root, HUDAchievements& room, SlotTrophyNode& tile);

    bool loadScene() override;
    bool configureTimer(const std::shared_ptr<Node>& layout) override;
    int64_t getTimerDuration() const override { return m_seconds; }
    void setNotification() override { }
    void doTask() override;
    void clearTask() override;
    float getTaskDoneDelay() const override { return 2; }
    bool haveMoreUses() override;
    virtual void computeTimerDuration();

private:
    AchCollectTimer(const std::string& slot, int total, const std::shared_ptr<Node>& root, HUDAchievements& room,
        SlotTrophyNode& tile);
    std::string countKey() const { return getTimerName() + "Count"; }

    std::weak_ptr<Node> m_root;
    HUDAchievements& m_room;
    SlotTrophyNode& m_tile;
    std::string m_slot;
    int m_total; // The sum of the nine bet multiples.
    int m_count = 0; // Collections, over all of the slot's trophies.
    int64_t m_seconds = 2400;
};
