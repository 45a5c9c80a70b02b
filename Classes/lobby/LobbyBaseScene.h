#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "base/SoundData.h"
#include "base/StateTimer.h"
#include "base/StateVariable.h"
#include "lobby/ParallaxBackground.h"
#include "lobby/lobbydata.h"
#include "shell/LayeredScene.h"

class ConfigManager;
class GameScrollView;
class Particles;
class Text;
class TouchListener;

enum class LobbyState : uint32_t { Init = 0, SpecialProcessing = 1, EngageImage = 4, CheckPopups = 5, Idle = 6 };

// The base of every lobby: its layout, the HUD, sounds, the row of games over a moving background, and the popups that
// are due when the player arrives.
class LobbyBaseScene : public LayeredScene {
public:
    ~LobbyBaseScene() override;
    bool init() override;
    void update(float seconds) override;

    // Set-up.
    bool loadConfig();
    virtual bool loadScene();
    virtual void setSearchPaths();
    virtual std::string getSceneName() const;
    virtual bool setupSceneRootNode(const std::shared_ptr<Node>& root);
    bool loadHUD();
    virtual std::shared_ptr<Scene> getTemplateForScene(const std::string&) { return nullptr; } // A lobby has none.
    const std::shared_ptr<ConfigManager>& getLobbyConfig() const { return m_lobbyConfig; }

    // Sounds.
    virtual bool loadSounds();
    void startBackgroundSound();
    void stopBackgroundSound();
    void startRandomSounds() { scheduleNextSound(); }
    void stopRandomSounds(); // Stops every action of the scene itself.
    void scheduleNextSound();
    void playNextSound();
    void playRandomEffectSound();

    // The sparks below a finger.
    virtual void configureTouchParticles();
    void startTouchParticle(Vec2 position);
    void moveTouchParticle(Vec2 position);
    void stopTouchParticle();
    std::shared_ptr<Particles> getTouchParticle() const; // Null before the first touch.

    // Where the row of games stood when the player left for one.
    void saveScrollPosition();
    void restoreScrollPosition();

    void updateVIP() override;
    virtual void updateVIP(float inset); // From the right edge of the screen.
    void configureIceBreaker();
    void submitAnalytics();

    // Starts a part of a game's content; answers the download's index.
    uint32_t downloadGame(const std::string& game);
    uint32_t downloadSound(const std::string& game);
    uint32_t downloadSpec(const std::string& game);

    // The states after the arrival. False goes on to the next.
    void stateEngine(float seconds);
    virtual bool state_init(bool) { return false; }
    virtual bool state_special_processing(bool entered) { return entered; }
    virtual bool state_engage_image(bool entered);
    virtual bool state_check_popups(bool entered);
    virtual bool state_idle(bool entered);
    virtual void checkPopups();

protected:
    explicit LobbyBaseScene(const lobbydata& data);
    const lobbydata& lobbyData() const { return m_data; }
    void openOtherLobby(int index);
    void openVIP();

    std::shared_ptr<GameScrollView> m_scrollView; // Null in lobbies without a row of games.
    std::shared_ptr<Widget> m_iceBreakerButton; // This and the next three come with an edition's layout.
    std::shared_ptr<Text> m_iceBreakerCoins;
    std::shared_ptr<Text> m_iceBreakerPrice;
    std::shared_ptr<Node> m_vipCardHolder;
    int m_showStorePercent = 0;

private:
    lobbydata m_data;
    std::string m_folderPath; // Of the lobby's files on the device.
    std::shared_ptr<ConfigManager> m_lobbyConfig;
    ParallaxBackground m_background;
    std::map<std::string, SoundData_t> m_sounds;
    std::vector<std::string> m_randomEffects;
    int m_randomMin = 0; // Seconds between two effects, at least.
    int m_randomVariance = 0;
    uint32_t m_backgroundSound = 0;
    StateVariable m_state;
    StateTimer m_stateTimer;
};
