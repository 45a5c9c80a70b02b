#pragma once

#include <memory>
#include <string>

#include "hud/HUDManager.h"
#include "hud/HUDTabID.h"
#include "player/PlayerTest.h"
#include "popups/GenericPanel.h"

// A signed-in player before the HUD, with the game's downloaded content at hand.
class PopupTest : public PlayerTest {
protected:
    PopupTest();
    ~PopupTest() override { HUDManager::deleteInstance(); }

    // As the queue does when the popup's turn has come. It may decide not to show itself.
    void open(int id, const std::string& first = "", const std::string& second = "");
    void present(const std::shared_ptr<GenericPanel>& popup); // Those that a test makes itself.

    HUDManager& hud = *HUDManager::getInstance();
};
