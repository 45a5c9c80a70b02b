#pragma once

#include <string>

#include <gtest/gtest.h>

#include "base/ConfigManager.h"
#include "cloud/LocalCloud.h"
#include "engine/Clock.h"
#include "engine/Workers.h"
#include "platform/PlatformLink.h"
#include "platform/PlayerWrites.h"
#include "platform/UnconfirmedFile.h"
#include "player/DataManager.h"
#include "player/SyncManager.h"
#include "support/Content.h"
#include "support/Stage.h"

// A player whose rows are in the cloud.
class PlayerTest : public testing::Test {
protected:
    PlayerTest() { signIn("player-1"); }

    void signIn(const std::string& uuid)
    {
        ASSERT_TRUE(PlatformLink::addNewPlayerData(uuid));
        data.initPlayer(uuid);
    }

    // The app ends without a word, and the player is back: only the device's file and the cloud are left.
    void startAnew(const std::string& uuid = "player-1")
    {
        stage.settle();
        LocalCloud::current()->recover();
        UnconfirmedFile::clearInstance();
        PlayerWrites::clearInstance();
        SyncManager::clearInstance();
        data.initPlayer("nobody");
        Director::get().runScene(stage.scene()); // Whatever the old scene still pays is nobody's.
        stage.step();
        data.initPlayer(uuid);
        readCounters();
    }

    void readCounters()
    {
        startThread("sign-in", [uuid = data.getPlayerUUID()] { PlatformLink::queryCounters(uuid); });
        PlatformLink::initSyncData();
        stage.settle();
    }

    // What the cloud holds once everything on its way has arrived.
    std::string counter(const std::string& name)
    {
        stage.settle();
        const Item row = LocalCloud::current()->row("UCounters", {{"UUID", textValue(data.getPlayerUUID())}});
        const auto found = row.find(name.c_str());
        return found == row.end() ? "none" : found->second.GetN().c_str();
    }

    Stage stage;
    DataManager& data = *DataManager::getInstance();
};
