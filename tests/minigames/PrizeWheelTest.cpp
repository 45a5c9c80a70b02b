#include <rapidjson/document.h>

#include "base/TimeHelpers.h"
#include "engine/Director.h"
#include "engine/Random.h"
#include "popups/PopupTest.h"
#include "prizes/GP_PW_Announce.h"
#include "prizes/PrizeWheelFlow.h"
#include "shell/GameApplication.h"
#include "support/TestLog.h"

namespace {
// Drives the big prize wheel as the question of the day does.
class Owner : public Node {
public:
    static std::shared_ptr<Owner> create() { return initialised(new Owner); }
    void update(float) override { isRunning = isRunning && HUDManager::getInstance()->prizeWheelEngine(); }
    bool isRunning = true;
};

class Lobby : public LayeredScene {
public:
    static std::shared_ptr<Lobby> create() { return initialised(new Lobby); }
};

class PrizeWheelTest : public PopupTest {
protected:
    PrizeWheelTest()
    {
        GameApplication::loadPrizeWheel("");
        stage.settle();
        setRandomReal([] { return 0.0f; }); // The wheel stops on a prize.
    }
    ~PrizeWheelTest() override { setRandomReal(nullptr); }

    void start()
    {
        m_owner = stage.add(Owner::create());
        m_owner->scheduleUpdate();
        hud.initPrizeWheelEngine(stage.scene()->getTransitionLayer());
    }

    void openLobby()
    {
        const auto lobby = Lobby::create();
        Director::get().runScene(lobby);
        HUDManager::getInstance()->attachTo(lobby, true);
        stage.run(2);
    }

    void startApp() // After an end without a word.
    {
        HUDManager::deleteInstance();
        startAnew();
        openLobby();
    }

    void spin()
    {
        stage.run(1);
        stage.tap("button_close"); // "To the wheel!"
        stage.run(2);
        stage.tap("button_1x");
        stage.run(20);
    }

    void acceptPrize()
    {
        stage.tap("button_checkbox");
        stage.tap("button_accept");
        stage.run(1);
    }

    void typeAddress()
    {
        for (const auto& [field, text] :
            std::initializer_list<std::pair<const char*, const char*>> {{"textfield_name", "Ann Lee"},
                {"textfield_address1", "1 Hill Road"}, {"textfield_city", "Dale"}, {"textfield_state", "Vale"},
                {"textfield_zip", "12345"}, {"textfield_country", "Lumeria"}, {"textfield_email", "ann@example.org"}}) {
            EXPECT_FALSE(stage.canTap("button_ok")) << field;
            stage.tap(field);
            while (!stage.text(field).empty())
                stage.type("\b");
            stage.type(text);
        }
    }

    void enterAddress()
    {
        typeAddress();
        stage.tap("button_ok");
        stage.run(1);
    }

    static int64_t stock()
    {
        int64_t total = 0;
        for (const auto& [code, count] : LocalCloud::current()->row("PrizeWheel", {{"DataKey", textValue("Prizes")}}))
            total += std::atoll(count.GetN().c_str());
        return total;
    }

    // What was told to the cloud with that function, by a member of its request.
    std::vector<std::string> sent(const std::string& function, const char* member)
    {
        stage.settle();
        std::vector<std::string> texts;
        for (const auto& call : LocalCloud::current()->calls()) {
            rapidjson::Document request;
            if (call.name == function && !request.Parse(call.request.c_str()).HasParseError())
                texts.emplace_back(request[member].GetString());
        }
        return texts;
    }

    bool isRunning() const { return m_owner->isRunning; }
    std::shared_ptr<Owner> m_owner;
};
}

TEST_F(PrizeWheelTest, SendsOnePrizeToWhoWonIt)
{
    const int64_t before = stock();
    LocalCloud::current()->hold("Invoke", "getRandomPrize");
    start();
    spin();
    stage.run(12); // The answer takes its time.
    LocalCloud::current()->release();
    stage.run(1);
    EXPECT_EQ(stock(), before - 1);
    EXPECT_FALSE(stage.canTap("button_accept"));
    const std::string prize = stage.text("label_prize");
    acceptPrize();
    enterAddress();
    EXPECT_TRUE(isRunning());
    stage.tap("button_close"); // The thanks.
    stage.run(1);
    EXPECT_FALSE(isRunning());
    EXPECT_EQ(stock(), before - 1);
    EXPECT_EQ(sent("alertTheMothership", "AlertMessage").size(), 1u);
    const auto codes = sent("prizeWheelEmail", "prizeCode");
    ASSERT_EQ(codes.size(), 1u);
    EXPECT_EQ(sent("prizeWheelEmail", "prizeName").front(), prize);
    EXPECT_EQ(sent("prizeWheelEmail", "shipName").front(), "Ann Lee");
    EXPECT_EQ(
        sent("logPlayerEvent", "eventDetail"), (std::vector<std::string> {"Spin", "Won: " + codes.front(), "Done"}));
}

TEST_F(PrizeWheelTest, WaitsForThePlayerToCloseHisSettings)
{
    stage.tap("button_gear"); // While the question was answered.
    stage.run(1);
    start();
    stage.run(2);
    EXPECT_FALSE(stage.canTap("generic_panel_root/button_close"));
    stage.tap("panel_root/button_close");
    stage.run(1);
    stage.tap("generic_panel_root/button_close");
    stage.run(0.2f);
    stage.tap("button_gear"); // On the way to the wheel.
    stage.run(4);
    EXPECT_FALSE(stage.canTap("button_1x"));
    stage.tap("panel_root/button_close");
    stage.run(2);
    LocalCloud::current()->hold("Invoke", "getRandomPrize");
    stage.tap("button_1x");
    stage.run(20);
    stage.tap("button_gear"); // While the prize is drawn.
    stage.run(1);
    LocalCloud::current()->release();
    stage.run(2);
    EXPECT_FALSE(stage.canTap("button_checkbox"));
    stage.tap("panel_root/button_close");
    stage.run(1);
    EXPECT_TRUE(stage.canTap("button_checkbox"));
}

TEST_F(PrizeWheelTest, EndsWithoutAPrizeToo)
{
    const auto forfeit = [&] {
        for (const char* answer : {"button_cancel", "button_ok"}) { // First keeps it.
            stage.tap("button_close");
            stage.run(1);
            stage.tap(answer);
            stage.run(1);
        }
    };
    const auto seeError = [&] {
        stage.run(1);
        stage.tap("button_close");
    };
    struct Ending {
        const char* name;
        std::function<void()> prepare;
        std::function<void()> play; // From the wheel's stop on.
        std::vector<std::string> events; // The last ones.
    };
    LocalCloud& cloud = *LocalCloud::current();
    const Ending endings[] = {
        {"coins", [] { setRandomReal([] { return 0.1f; }); }, [] {}, {"Spin"}},
        {"declined", [] { setRandomReal([] { return 0.0f; }); }, forfeit, {"Spin", "Won: mug", "Forfeit on Rules"}},
        {"no address", [] {}, [&] { acceptPrize(), forfeit(); }, {"Spin", "Won: mug", "Forfeit on Shipping"}},
        {"failed order", [&] { cloud.fail("Invoke", "prizeWheelEmail", "no mail today"); },
            [&] { acceptPrize(), enterAddress(), seeError(); }, {"Spin", "Won: mug"}},
        {"no stock", [&] { cloud.reply("getRandomPrize", "{}"); }, [&] { stage.run(10), seeError(); }, {"Spin"}},
    };
    cloud.reply("getRandomPrize", R"({"Prize": "mug"})");
    for (const Ending& ending : endings) {
        SCOPED_TRACE(ending.name);
        const size_t told = sent("logPlayerEvent", "eventDetail").size();
        ending.prepare();
        start();
        spin();
        ending.play();
        stage.run(10);
        EXPECT_FALSE(isRunning());
        auto events = sent("logPlayerEvent", "eventDetail");
        events.erase(events.begin(), events.begin() + told);
        std::erase_if(events, [](const std::string& event) { return event.starts_with("Canceled"); });
        EXPECT_EQ(events, ending.events);
    }
}

TEST_F(PrizeWheelTest, GoesOnInTheLobbyWhereTheAppEnded)
{
    const int64_t before = stock();
    PrizeWheelFlow::keepSpin();
    startApp();
    stage.tap("button_close"); // "To the wheel!"
    stage.run(2);
    startApp(); // He hasn't pressed it.
    spin();
    const std::string prize = stage.text("label_prize");
    startApp();
    EXPECT_EQ(stage.text("label_prize"), prize);
    acceptPrize();
    startApp(); // No address yet.
    acceptPrize();
    LocalCloud::current()->fail("Invoke", "prizeWheelEmail", "no mail today");
    enterAddress();
    stage.tap("button_close"); // The regrets.
    stage.run(5);
    EXPECT_FALSE(stage.canTap("button_accept")) << "not twice in one lobby";
    LocalCloud::current()->recover();

    signIn("player-2");
    openLobby();
    EXPECT_EQ(stage.text("label_prize"), "");
    signIn("player-1");
    openLobby();
    EXPECT_EQ(stage.text("label_prize"), prize);
    acceptPrize();
    LocalCloud::current()->hold("Invoke", "prizeWheelEmail");
    enterAddress();
    openLobby();
    LocalCloud::current()->release();
    stage.run(2);
    EXPECT_NE(stage.text("label_thanks"), "");
    startApp();
    EXPECT_EQ(stage.text("label_prize"), "");
    EXPECT_EQ(stock(), before - 1);
    const auto events = sent("logPlayerEvent", "eventDetail");
    EXPECT_EQ(std::ranges::count(events, "Spin"), 1);
    EXPECT_EQ(std::ranges::count_if(events, [](const auto& event) { return event.starts_with("Won"); }), 1);
    takeLog();
}

TEST_F(PrizeWheelTest, GivesWhatWasWonOnTheLastDayToo)
{
    UnconfirmedFile::get().addEntry("player-1", "prizes", {"order", "mug"});
    GameApplication::getConfigManager()->loadConfigString("{}");
    GameApplication::loadPrizeWheel("");
    stage.settle();
    EXPECT_FALSE(data.prizeWheelActive());
    openLobby();
    EXPECT_NE(stage.text("label_prize"), "");
}

TEST_F(PrizeWheelTest, SendsNoOrderThatTheNextStartWouldRepeat)
{
    UnconfirmedFile::get().addEntry("player-1", "prizes", {"order", "mug"});
    openLobby();
    acceptPrize();
    typeAddress();
    stage.tap("button_ok");
    const auto isSent = [] {
        return std::ranges::any_of(
            LocalCloud::current()->calls(), [](const auto& call) { return call.name == "prizeWheelEmail"; });
    };
    EXPECT_TRUE(stage.runUntil(isSent));
    UnconfirmedFile::clearInstance(); // The app ends in the same frame.
    EXPECT_TRUE(UnconfirmedFile::get().entries("player-1", "prizes").empty());
}

TEST_F(PrizeWheelTest, AsksAgainWhenTheCloudNamesNoPrize)
{
    LocalCloud::current()->functionError("getRandomPrize", "throttled");
    start();
    spin();
    LocalCloud::current()->reply("getRandomPrize", R"({"Prize": "mug"})");
    EXPECT_EQ(sent("getRandomPrize", "prizeKey").size(), 1u);
    stage.run(10);
    EXPECT_NE(stage.text("label_prize"), "");
    EXPECT_EQ(sent("getRandomPrize", "prizeKey").size(), 2u);
}

TEST_F(PrizeWheelTest, DrawsOnePrizeForEachWinWhateverTheCloudDoes)
{
    const int64_t before = stock();
    LocalCloud& cloud = *LocalCloud::current();
    PrizeWheelFlow::keepSpin();
    PrizeWheelFlow::keepSpin(); // Of the next day.
    openLobby();
    cloud.fail("Invoke", "getRandomPrize", "cut", 2);
    spin();
    EXPECT_NE(sceneOnStage()->name(), "") << "the error is told";
    openLobby(); // The other one comes first.
    EXPECT_EQ(sceneOnStage()->name(), "");
    setRandomReal([] { return 0.1f; }); // Coins.
    spin();
    stage.run(10);
    EXPECT_EQ(sceneOnStage()->name(), "") << "told once";
    EXPECT_EQ(stock(), before);

    cloud.hold("Invoke", "getRandomPrize");
    openLobby();
    openLobby(); // The answer is still on its way.
    cloud.release();
    stage.run(2);
    EXPECT_NE(stage.text("label_prize"), "");
    EXPECT_EQ(stock(), before - 1);
    takeLog();
}

TEST_F(PrizeWheelTest, TakesTheDayAndTheFreeWheelForItsQuestion)
{
    present(GP_PW_Announce::create("HUD", {960, 540}));
    EXPECT_TRUE(stage.canTap("button_close"));
    stage.tap("button_qod");
    EXPECT_EQ(PlatformLink::getSyncIntForKey("lastQoD"), getEpochDay());
    EXPECT_NEAR(PlatformLink::getSyncIntForKey("LobbyWheel"), getEpochSeconds(), 1);
}
