#pragma once

#include "engine/Director.h"
#include "lobby/LobbyBaseScene.h"
#include "popups/PopupTest.h"
#include "shell/GameApplication.h"

// A player who arrives in a lobby.
class LobbyTest : public PopupTest {
protected:
    LobbyTest()
    {
        data.loadVIP();
        data.addEconomyData(1, 10, 1, 0, 0, 0, 100, 500);
        data.setHasShownStore();
        data.setHasShownLoginFB();
        for (const char* set :
            {"Specs", "CoralDrift", "CoralDrift_A"}) // Links: a download would write into the content.
            std::filesystem::remove_all(PlatformLink::getFilesPath() + "/lumevale/" + set);
    }

    // A lobby of the content, or one with a configuration of the test's own.
    static lobbydata lobby(const std::string& path, const std::string& configuration = "")
    {
        const std::string key = path == "Lobby" ? "lobbies.slots" : "lobbies.poker";
        lobbydata record {.lobbySpecVersion = GameApplication::getConfigManager()->getString(key + ".lobbySpecVersion"),
            .lobbyPath = path,
            .lobbyConfigFile = "Config" + path};
        if (!configuration.empty()) {
            record.lobbySpecVersion = "test";
            writeConfig(record.lobbyConfigFile + "_test.json", configuration);
        }
        return record;
    }

    template <class Scene> std::shared_ptr<Scene> arrive(const lobbydata& record)
    {
        const auto scene = Scene::create(record);
        EXPECT_TRUE(scene);
        Director::get().runScene(scene);
        stage.run(0.2f); // The states before the popups take seven frames.
        return scene;
    }

    void closeOffers()
    {
        stage.run(1);
        while (stage.runUntil([this] { return stage.canTap("button_close"); }, 0.5f)) {
            stage.tap("button_close");
            stage.run(1.5f);
        }
    }
};
