#include "popups/PopupTest.h"

#include "base/ConfigManager.h"
#include "engine/Button.h"
#include "engine/TestFolder.h"
#include "popups/GP_GenericPopup.h"
#include "shell/GameApplication.h"

namespace {
constexpr float kOpeningSeconds = 0.6f; // Until it takes taps.
constexpr int kPresentedZ = 210; // Above the lock that lies on the HUD meanwhile.
}

PopupTest::PopupTest()
{
    useContent();
    const ConfigManager& config = *GameApplication::getConfigManager();
    data.loadMasterConfig(config);
    data.loadStoreData("ConfigCoinStore_" + config.getString("coinStoreConfigVersion") + ".json");
    EXPECT_TRUE(hud.attachTo(stage.scene(), false));
}

void PopupTest::open(int id, const std::string& first, const std::string& second)
{
    hud.queuePopup(id, first, second);
    hud.showNextPopup();
    stage.run(kOpeningSeconds);
}

void PopupTest::present(const std::shared_ptr<GenericPanel>& popup)
{
    ASSERT_TRUE(popup);
    HUDManager::getInstance()->getHUDNode()->addChild(popup, kPresentedZ);
    popup->presentPanel();
    stage.run(kOpeningSeconds);
}

TEST_F(PopupTest, KeepsTouchesFromTheGameUntilItIsClosed)
{
    const TestFolder folder;
    folder.picture("plate.png", 100, 100, {255, 255, 255, 255});
    folder.write("gift.csb", R"({"nodes": [{"type": "panel", "name": "tab_panel", "size": [600, 400], "children": [
        {"type": "text", "name": "label_coins", "text": "7,500", "fontSize": 50, "position": [300, 300]},
        {"type": "button", "name": "button_close", "images": ["plate.png"], "position": [550, 350]}]}]})");
    stage.add(Button::create("plate.png"), "button_spin", {200, 200});
    EXPECT_TRUE(stage.canTap("button_spin"));

    present(GP_GenericPopup::create("HUD", {960, 540}, "gift.csb"));
    EXPECT_EQ(stage.text("label_coins"), "7,500");
    EXPECT_FALSE(stage.canTap("button_spin"));
    stage.tap("button_close");
    stage.run(0.2f);
    EXPECT_FALSE(stage.canTap("button_spin")) << "by the second of two quick taps";
    stage.run(0.3f);
    EXPECT_EQ(stage.text("label_coins"), "");
    EXPECT_TRUE(stage.canTap("button_spin"));
}
