#pragma once

#include <string>

#include <gtest/gtest.h>

#include "base/ConfigManager.h"
#include "cloud/LocalCloud.h"
#include "engine/Clock.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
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
