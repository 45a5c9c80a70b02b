#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include <gmock/gmock.h>

#include "ContentFolder.h"
#include "cloud/LocalCloud.h"
#include "desktop/InventedPlayers.h"
#include "engine/Application.h"
#include "engine/Http.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "shell/SceneFactories.h"
#include "support/Managed.h"
#include "support/Stage.h"

constexpr const char* kMaster = "android_config_lumevale_1_1_3.json";

// Plays from the launch to the first lobby, against the content that ships and the cloud inside the process.
class StartTest : public testing::Test {
protected:
    StartTest()
    {
        Http::setResponder([players = InventedPlayers(CONTENT_FOLDER "/social")](const std::string& url, auto&) {
            return std::make_shared<const HttpResponse>(players.answer(url));
        });
        for (auto& [name, factory] : SceneFactories::get().lobbies)
            factory = [](const lobbydata&) {
                auto lobby = Scene::create();
                lobby->setName("Lobby");
                return lobby;
            };
    }
    ~StartTest() override { Http::setResponder(nullptr); }

    void launch()
    {
        Director::get().runScene(Scene::create()); // Nothing of an earlier start is left on stage.
        Application::instance()->onLaunched();
    }
    void tap(const std::string& button) { m_driver.tap(button); }
    void chooseGuest()
    {
        tap("button_guest");
        m_driver.run(0.5f);
        tap("panel_root/button_guest");
    }
    void chooseNetwork(const std::string& socialId)
    {
        Managed::next("signIn", socialId + " token-" + socialId);
        tap("button_facebook");
    }

    // The scene in which the start ends.
    std::string finish(float atMostSeconds = 60)
    {
        const std::set<std::string> ends {"Lobby", "OfflineScene", "LockoutScene", "FatalErrorScene"};
        const bool hasEnded = m_driver.runUntil(
            [&] {
                noteMessage(textOnStage("label_action"));
                return ends.contains(sceneOnStage()->name());
            },
            atMostSeconds);
        return hasEnded ? sceneOnStage()->name() : "";
    }
    static std::string error() { return textOnStage("label_message"); }

    // A stored object with the version that the content gives it now: "HUD/HUD.zip" is "HUD/HUD_3.zip".
    static std::string versioned(const std::filesystem::path& name)
    {
        const auto folder = std::filesystem::path(CONTENT_FOLDER "/storage/qvd-lumevale") / name.parent_path();
        for (const auto& file : std::filesystem::directory_iterator(folder))
            if (file.path().filename().string().starts_with(name.stem().string() + "_"))
                return name.parent_path() / file.path().filename();
        return name;
    }

    std::vector<std::string> takeDownloads()
    {
        const auto calls = m_cloud->calls();
        std::vector<std::string> names;
        for (; m_seenCalls < calls.size(); ++m_seenCalls)
            if (calls[m_seenCalls].operation == "Download")
                names.push_back(calls[m_seenCalls].name);
        return names;
    }

    Stage m_driver;
    std::shared_ptr<LocalCloud> m_cloud = LocalCloud::current();
    DataManager& m_player = *DataManager::getInstance();
    std::vector<std::string> m_messages; // Shown on the way.
    std::function<void(const std::string&)> m_onMessage;

private:
    void noteMessage(const std::string& message)
    {
        if (message.empty() || (!m_messages.empty() && m_messages.back() == message))
            return;
        m_messages.push_back(message);
        if (m_onMessage)
            m_onMessage(message);
    }

    size_t m_seenCalls = 0;
};
