#include <algorithm>
#include <functional>

#include "popups/HUDPanel.h"
#include "popups/PopupTest.h"
#include "support/TestLog.h"

namespace {
constexpr int kNoSuchPopup = 13099;
constexpr Vec2 kBeside {40, 500};

class NextScene : public LayeredScene {
public:
    static std::shared_ptr<NextScene> create() { return initialised(new NextScene); }
};

class PopupQueueTest : public PopupTest {
protected:
    void queue(const std::string& coins) { hud.queuePopup(HUDTabPromotion, "coins", coins); }

    int openPanels() const
    {
        const auto& children = hud.getHUDNode()->children();
        return static_cast<int>(std::count_if(children.begin(), children.end(), [](const auto& child) {
            const auto panel = std::dynamic_pointer_cast<HUDPanel>(child);
            return panel && !panel->isClosing();
        }));
    }

    // What comes up until nothing more does: the coins that a popup offers, or the level that it celebrates.
    std::string watch(const std::function<void()>& close)
    {
        std::string seen;
        for (int quiet = 0; quiet < 30; ++quiet) {
            stage.run(0.1f);
            EXPECT_LE(openPanels(), 1) << seen;
            if (openPanels() == 0)
                continue;
            stage.run(0.4f);
            const std::string coins = stage.text("panel_root/label_coins");
            seen += (coins.empty() ? "level " + stage.text("panel_root/label_level") : coins) + ", ";
            close();
            quiet = 0;
        }
        return seen;
    }
};
}

TEST_F(PopupQueueTest, ShowsOneAfterTheOther)
{
    const auto tapButton = [&] { stage.tap("panel_root/button_close"); };
    const struct {
        const char* what;
        std::function<void()> before;
        std::function<void()> close;
        const char* seen;
    } cases[] = {
        {"in a row", [] {}, tapButton, "100, 200, 300, "},
        {"a level in between, which comes first", [&] { data.addXP(data.getXPRequired()); }, tapButton,
            "level 2, 100, 200, 300, "},
        {"many taps beside one that closes", [] {},
            [&] {
                for (int tap = 0; tap < 3; ++tap)
                    stage.tap(kBeside);
            },
            "100, 200, 300, "},
        {"checks while one is awaited", [&] { hud.checkMessages(false); }, tapButton, "100, 200, 300, "},
        {"one that can't be shown", [&] { hud.queuePopup(kNoSuchPopup, "", ""); }, tapButton, ""},
    };
    data.addEconomyData(1, 10, 1, 0, 0, 0, 0, 0);
    data.addEconomyData(2, 20, 1, 0, 0, 0, 0, 0);
    data.configureForLevel(1);
    for (const auto& [what, before, close, seen] : cases) {
        before();
        for (const char* coins : {"100", "200", "300"})
            queue(coins);
        hud.checkMessages(false);
        EXPECT_EQ(watch(close), seen) << what;
    }
    EXPECT_TRUE(hud.isBusy());
    hud.checkMessages(false); // Only the popup that failed is lost.
    EXPECT_EQ(watch(tapButton), "100, 200, 300, ");
    EXPECT_FALSE(hud.isBusy());
    takeLog(); // About the unknown one.
}

TEST_F(PopupQueueTest, GoesOnInTheNextScene)
{
    queue("100");
    hud.checkMessages(false);
    stage.run(0.3f);
    const auto next = NextScene::create();
    Director::get().runScene(next);
    hud.attachTo(next, false);
    EXPECT_EQ(watch([] {}), "") << "the first scene was left";
    hud.checkMessages(false);
    EXPECT_EQ(watch([&] { stage.tap("panel_root/button_close"); }), "100, ");
}
