#pragma once

#include <memory>
#include <string>

#include "base/SoundData.h"
#include "base/StateVariable.h"
#include "engine/Widget.h"
#include "lobby/GameContent.h"
#include "widgets/TaggedWidgets.h"

class ConfigManager;
class LobbyBaseScene;
class Particles;
class ProgressMeterNode;
class TouchListener;

// A lobby's tile of one game: its picture with lock, trophy, bank and jackpot. A tap downloads what is missing or out
// of date, or launches the game. One tile at a time is busy; the others ignore taps meanwhile.
class GamePreviewNode : public Node {
public:
    ~GamePreviewNode() override;
    bool init() override;
    void update(float) override { stateEngine(); }

    // In this order, once.
    void setLobby(const std::shared_ptr<LobbyBaseScene>& lobby) { m_lobby = lobby; }
    virtual void setSceneConfig(std::shared_ptr<const ConfigManager> config) { m_config = std::move(config); }
    virtual int configureForGame(const std::string& game);
    virtual int loadConfigData(const std::string& game);

    // What the tile shows for the player's level and the content on the device.
    virtual void setActionState();
    void refreshPreview();
    void showLock();
    void hideLock();
    void showTrophy();
    void hideTrophy();
    void showZID();
    void hideZID();
    virtual void showDownloadButton();
    virtual void hideDownloadButton();
    void configureDownloadButton(const std::shared_ptr<Node>& layout);
    virtual bool configureLabel(const std::shared_ptr<Node>& root, const std::string& name, int tag);
    virtual void setLabelString(int tag, const std::string& text);

    // Touches.
    void addEvents();
    void touchEvent(Vec2 location);
    void buttonListener(Widget& sender, WidgetEvent event);
    void playStinger();
    void showSplash();
    virtual void launchGame() { }

    // Downloads, by their indices; 0 for a part that is up to date.
    void monitorDownload(uint32_t spec, uint32_t sounds, uint32_t art);
    virtual void showDownloadProgress();
    virtual void hideDownloadProgress();
    virtual void updateProgress(float fraction);
    void updateLocalVersion();
    void stateEngine();

protected:
    GamePreviewNode() = default;
    using Transition = void (*)(const std::string& game, const std::string& sceneTemplate,
        const std::string& sceneFolder, const std::string& specsFile, std::function<void()> onUnusable);
    void launchAfterSplash(Transition transition);

    std::string m_gameName;
    std::string m_sceneTemplate;
    std::string m_sceneFolder;
    std::string m_specsFile;

private:
    enum class State : uint32_t { Init, Ready, Downloading };
    bool isIn(State state) const { return m_state.current() == static_cast<uint32_t>(state); }
    void setNext(State state) { m_state.setNext(static_cast<uint32_t>(state)); }

    struct OutOfDate {
        bool art = false;
        bool specs = false;
        bool sounds = false;
        bool any() const { return art || specs || sounds; }
    };
    OutOfDate findOutOfDate() const;
    bool isLocked() const;
    bool isOnBadge(Vec2 location) const; // The trophy or the medal.
    bool claimsTouch(Vec2 location) const;
    void startDownloads(OutOfDate parts);
    void followDownloads();
    void endDownloads();
    void launch();
    void buildLayout();
    void buildTrophy(const std::shared_ptr<Node>& layout, int achievements, int trophies);
    void buildBank(const std::shared_ptr<Node>& layout);
    void showBankValues();
    void buildPicture();

    static bool s_isBusy;

    std::weak_ptr<LobbyBaseScene> m_lobby;
    std::shared_ptr<const ConfigManager> m_config;
    GameContent m_content;
    std::string m_previewScene;
    std::string m_splash;
    SoundData_t m_stinger;
    int m_levelRequired = 0;
    bool m_isDisplayOnly = false;
    bool m_hasBank = false;

    std::shared_ptr<Node> m_lock;
    std::shared_ptr<Node> m_trophyNode;
    std::shared_ptr<Node> m_trophy;
    std::shared_ptr<Node> m_medal;
    std::shared_ptr<Node> m_bank;
    std::shared_ptr<Widget> m_downloadButton;
    TaggedWidgets m_labels;
    std::shared_ptr<TouchListener> m_touchListener;
    bool m_isTapPending = false; // Until the finger goes too far.

    StateVariable m_state;
    uint32_t m_artDownload = 0;
    uint32_t m_soundDownload = 0;
    uint32_t m_specDownload = 0;
    std::shared_ptr<Node> m_progressNode;
    std::shared_ptr<ProgressMeterNode> m_progressMeter;
    float m_shownProgress = 0;
};
