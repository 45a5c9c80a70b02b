#pragma once

#include <string>
#include <vector>

#include "lobby/LobbyBaseScene.h"

// The lobby of the card games: a button for each. Before its popups it brings the games' specifications up to date.
class LobbyCardScene : public LobbyBaseScene {
public:
    bool loadButtons(const std::shared_ptr<Node>& root) override;
    void buttonListener(Widget& sender, WidgetEvent event) override;
    bool setupSceneRootNode(const std::shared_ptr<Node>& root) override;
    bool state_special_processing(bool entered) override;
    virtual void launchCardGame(const std::string& id);

protected:
    using LobbyBaseScene::LobbyBaseScene;
    std::shared_ptr<Widget> m_nextLobbyButton; // Null when the layout lacks it.

private:
    struct SpecDownload {
        std::string game;
        std::string version;
        uint32_t download;
    };
    void updateSpecs();

    std::vector<std::string> m_gameIds; // By the buttons' places.
    std::vector<SpecDownload> m_downloads; // On their way.
    bool m_isLaunching = false;
};
