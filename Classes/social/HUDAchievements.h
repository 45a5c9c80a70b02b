#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/StateTimer.h"
#include "base/StateVariable.h"
#include "engine/Node.h"
#include "hud/ScreenCover.h"
#include "widgets/MeterManager.h"

class ConfigManager;
class ProgressMeterNode;
class ScrollView;
class Sprite;
class TapOutNode;

// Whose trophies are shown, and what the room tells about the player.
struct RoomOwner {
    std::string uuid {};
    std::string name {};
    int level = 0;
    int64_t credits = 0;
};

enum class TrophyRoomState : uint32_t { Init, Message, Pause, LoadSlots, Download, Idle, Closing, Closed };

// The trophy room: a tile for each slot, side by side. Tiles that the device lacks are fetched one after another; the
// room can only be left once all have been tried.
class HUDAchievements : public Node, public ScreenCover {
public:
    static std::shared_ptr<HUDAchievements> create(const std::string& layoutFile, const RoomOwner& owner);
    ~HUDAchievements() override;

    void update(float) override { stateEngine(); }
    bool isOpen() const override { return isOnStage(); }
    bool isClosing() const { return m_isCloseRequested; }

    // The owner's coins.
    void rollupCredits(int64_t from, int64_t to);
    void rollupIndexedCredits(int64_t from, int64_t to, int row);

private:
    explicit HUDAchievements(RoomOwner owner)
        : m_owner(std::move(owner))
    {
    }
    bool build(const std::string& layoutFile);
    bool configureRoom(const std::shared_ptr<Node>& layout);
    bool showOwner(const std::shared_ptr<Node>& layout);
    void fetchOwner() const; // Another player's achievements and trophies.
    void close();
    void stopMusic();

    void setNext(TrophyRoomState state) { m_state.setNext(static_cast<uint32_t>(state)); }
    void stateEngine();
    void stateMessage(bool entered);
    void loadSlots();
    void followDownload();

    std::string slotSetting(const std::string& slot, const char* key) const;
    bool needToDownload(const std::string& slot) const;
    bool loadTrophy(const std::string& slot); // At the present slot's place. False without its files.
    Vec2 slotPlace() const;
    void showProgress();
    void hideDownloadProgress();
    void nextSlot(); // After a download, well or not.
    void showTrophyMessage();
    void hideTrophyMessage();

    RoomOwner m_owner;
    std::shared_ptr<ConfigManager> m_config;
    std::string m_folder; // Of the tiles, in the cloud.
    std::string m_basePath; // The same on the device.
    std::vector<std::string> m_slots;
    size_t m_slotIndex = 0; // The next to be handled.
    uint32_t m_download = 0;
    Vec2 m_firstPlace;
    float m_spacing = 0;

    StateVariable m_state;
    StateTimer m_timer;
    MeterManager m_meters;
    std::shared_ptr<ScrollView> m_scrollView;
    std::shared_ptr<Node> m_progressNode; // Null without a download, as the meter.
    std::shared_ptr<ProgressMeterNode> m_progress;
    std::shared_ptr<TapOutNode> m_tapOut; // Null without an announcement, as the picture.
    std::shared_ptr<Sprite> m_announcement;
    uint32_t m_music = 0;
    bool m_isCloseRequested = false;
};
