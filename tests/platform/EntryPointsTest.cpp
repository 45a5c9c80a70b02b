#include <algorithm>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/ConfigManager.h"
#include "cloud/LocalCloud.h"
#include "engine/Driver.h"
#include "hud/HUDManager.h"
#include "platform/PlatformLink.h"
#include "platform/UnconfirmedFile.h"
#include "player/DataManager.h"
#include "shell/GameApplication.h"
#include "support/Content.h"
#include "support/Managed.h"
#include "support/Stage.h"
#include "support/TestLog.h"

using testing::Contains;
using testing::HasSubstr;

namespace {
class EntryPointsTest : public testing::Test {
protected:
    EntryPointsTest() { signIn("ann"); }

    void signIn(const std::string& uuid)
    {
        m_player.initPlayer(uuid);
        m_player.setProfileReady(true);
        m_player.setPlayerReady(true);
    }

    // What a video pays is known by then.
    void loadStore()
    {
        GameApplication::getConfigManager()->loadConfigString(R"({"VideoRewardCoins": 50000})");
        writeConfig("Store.json", R"({"purchaseData": {"coinpack1": {"startCoins": 5000, "price": 999}}})");
        DataManager::getInstance()->loadStoreData("Store.json");
    }

    void fire(const std::string& name, const std::vector<std::string>& arguments)
    {
        Managed::fire(name, arguments);
        m_driver.settle();
    }

    Driver m_driver;
    std::shared_ptr<LocalCloud> m_cloud = LocalCloud::current();
    DataManager& m_player = *DataManager::getInstance();
};
}

TEST_F(EntryPointsTest, CreditsRewards)
{
    loadStore();
    fire("rewardCoins", {"5000", "Video"});
    fire("rewardCoins", {std::to_string((int64_t {7} << 32) + 100), "Video"});
    EXPECT_EQ(m_player.getCredits(), 5100);
}

TEST_F(EntryPointsTest, PassesOnWhatTheManagedSideReports)
{
    fire("logPlayerEvent", {"IAP", "Restored"});
    ASSERT_EQ(m_cloud->calls().size(), 1);
    EXPECT_THAT(m_cloud->calls().front().request, HasSubstr(R"("eventDetail":"Restored","eventType":"IAP")"));
    fire("fatalError", {"Store", "12", "broken", "The store is closed."});
    EXPECT_EQ(textOnStage("label_message"), "The store is closed.");
}

TEST_F(EntryPointsTest, EndsVideosWithAPopup)
{
    loadStore();
    Managed::calls();
    EXPECT_TRUE(PlatformLink::showRV("Lobby", true));
    EXPECT_THAT(Managed::calls(), Contains("AdManager.showRV(Lobby, true)"));
    m_driver.settle();
    ASSERT_EQ(HUDManager::getInstance()->popupQueue().size(), 1);
    EXPECT_EQ(HUDManager::getInstance()->popupQueue().front().first, "Lobby");
    Managed::next("video", "false");
    EXPECT_FALSE(PlatformLink::showRV("Lobby", true));
}

TEST_F(EntryPointsTest, PaysRewardsAlsoIfTheAppEndsBehindTheVideo)
{
    Managed::fire("showRVOutro", {"Lobby"}); // The app rests, and has no frame any more.
    Managed::fire("rewardCoins", {"5000", "Video"});
    DataManager::clearInstance();
    UnconfirmedFile::clearInstance();
    Application::instance()->onLaunched();
    DataManager& player = *DataManager::getInstance();
    player.initPlayer("ann");
    player.setProfileReady(true);
    player.setPlayerReady(true);
    loadStore();
    for (int look = 0; look < 2; ++look) {
        EXPECT_EQ(player.getOwedCredits(), 50'000);
        EXPECT_EQ(player.getCredits(), 5000);
        m_driver.settle();
    }
    EXPECT_EQ(HUDManager::getInstance()->popupQueue().size(), 1);
}

TEST_F(EntryPointsTest, FollowsTheSocialSignIn)
{
    Managed::next("signIn", "fail");
    PlatformLink::LoginFB();
    EXPECT_TRUE(PlatformLink::isLoggingIn());
    m_driver.settle();
    EXPECT_TRUE(PlatformLink::hasLoginFailed());
    EXPECT_FALSE(PlatformLink::isLoggedIn());
    fire("setFBID", {"100", "secret"});
    fire("setFBLoginSuccess", {});
    EXPECT_TRUE(PlatformLink::isLoggedIn());
    EXPECT_EQ(PlatformLink::getFBAccessToken(), "secret");
}

TEST_F(EntryPointsTest, KnowsNoProductWithoutAStore)
{
    EXPECT_EQ(Managed::fire("getProductIndex", {"nothing"}), "-1");
    EXPECT_EQ(Managed::fire("getProductPrice", {"nothing"}), "0");
    EXPECT_EQ(Managed::fire("getProductCoins", {"nothing"}), "0");
    EXPECT_EQ(Managed::fire("getProductTypeName", {"nothing"}), "");
    fire("purchasedProduct", {"nothing", "T1", "$1"});
    EXPECT_TRUE(m_cloud->rows("Purchases").empty());
    HUDManager::getInstance()->lockScreen();
    fire("failedPurchasedProduct", {"declined"});
    EXPECT_FALSE(HUDManager::getInstance()->isScreenLocked());
    EXPECT_THAT(takeLog(), Contains("Purchase Error: declined"));
}

TEST_F(EntryPointsTest, SendsTheVIPMail)
{
    Managed::next("email", "ann@example.com");
    PlatformLink::joinVIP();
    m_driver.settle();
    std::vector<std::string> functions;
    for (const LocalCloud::Call& call : m_cloud->calls())
        functions.push_back(call.name);
    EXPECT_THAT(functions, testing::UnorderedElementsAre("sendVIPEmail_P", "updateProfile", "logPlayerEvent"));
    EXPECT_EQ(DataManager::getInstance()->getVIPJoinFlag(), 1);
    EXPECT_EQ(m_player.getVIPEmail(), "ann@example.com") << "the welcome sends it on";
    EXPECT_EQ(textIn(m_cloud->row("UProfile", {{"UUID", textValue("ann")}}), "VIPEmail"), "ann@example.com");

    PlatformLink::sendVIPEmail_P("ann", "ann@example.com", "", "", "");
    signIn("bob");
    m_driver.settle();
    EXPECT_EQ(m_player.getVIPJoinFlag(), 0);
    EXPECT_EQ(m_player.getVIPEmail(), "") << "his welcome would send it as his own";
}

TEST_F(EntryPointsTest, RemembersWhoJoinsBeforeTheMailIsSent)
{
    m_cloud->loseAnswers("Invoke", "sendVIPEmail_P");
    PlatformLink::sendVIPEmail_P("ann", "ann@example.com", "", "", "");
    EXPECT_EQ(PlatformLink::getLocalIntForKey("VIPJoinFlag"), 1) << "the app may end now";
    m_driver.settle();
    EXPECT_EQ(m_player.getVIPJoinFlag(), DataManager::kVIPMailUnsure) << "it may have arrived";
    takeLog();
}

TEST_F(EntryPointsTest, DeliversAPurchase)
{
    DataManager& player = *DataManager::getInstance();
    writeConfig("Store.json",
        R"({"productPrefix": "shop.", "purchaseData": {"coinpack1": {"startCoins": 5000000, "price": 999},
            "coinpack0": {"startCoins": 10, "price": 499}}})");
    player.loadStoreData("Store.json");
    const int index = player.getProductIndex("coinpack1");
    const int64_t coins = player.getProductCoins(index);
    ASSERT_GT(coins, 0);

    Managed::calls();
    PlatformLink::buyProduct("coinpack1");
    EXPECT_TRUE(HUDManager::getInstance()->isScreenLocked());
    m_driver.settle();
    EXPECT_THAT(Managed::calls(), Contains("HostActivity.PurchaseProductLink(shop.coinpack1)"));
    EXPECT_FALSE(HUDManager::getInstance()->isScreenLocked());
    EXPECT_EQ(player.getCredits(), coins);
    EXPECT_TRUE(player.hasMonetized());
    EXPECT_EQ(player.getHPC(), 999);
    EXPECT_EQ(m_cloud->rows("Purchases").size(), 1);
    const auto calls = m_cloud->calls();
    EXPECT_EQ(std::ranges::count(calls, "addSale", &LocalCloud::Call::name), 1);
    EXPECT_EQ(std::ranges::count(calls, true, &LocalCloud::Call::isOnEngineThread), 0);

    PlatformLink::buyProduct("coinpack0");
    m_driver.settle();
    EXPECT_EQ(player.getCredits(), coins + 10);
    EXPECT_EQ(player.getHPC(), 999) << "the highest price, not the last";

    player.addZodevUvira(999, "Test", false);
    PlatformLink::buyProduct("coinpack1"); // Now there is a choice.
    EXPECT_EQ(player.getCredits(), coins + 10) << "nothing is bought before the answer";
}

TEST_F(EntryPointsTest, DeliversAPurchaseThatIsReportedBeforeTheProducts)
{
    fire("purchasedProduct", {"shop.coinpack1", "T1", "$9.99"});
    loadStore();
    fire("purchasedProduct", {"shop.coinpack1", "T1", "$9.99"}); // The same one, told again.
    EXPECT_EQ(m_player.getCredits(), 5'000);
    EXPECT_EQ(textOnStage("label_message"), "");

    fire("purchasedProduct", {"coinpack9", "T2", "$9.99"});
    EXPECT_THAT(textOnStage("label_message"), HasSubstr("unknown product purchased (coinpack9)"));
    EXPECT_THAT(takeLog(), Contains(HasSubstr("coinpack9")));
    EXPECT_EQ(m_cloud->rows("Purchases").size(), 1);
}

TEST_F(EntryPointsTest, CountsAMembersPurchaseAsPaid)
{
    GameApplication::getConfigManager()->loadConfigString(R"({"VIP": {"VIPTiers": ["none", "silver", "gold"],
        "VIPRequired": [0, 100, 300], "products": {"coinpack1": {"purchaseAward": 40}}}, "bellMethod": 1})");
    m_player.loadVIP();
    m_player.loadBellData(*GameApplication::getConfigManager());
    loadStore();
    for (const auto& [level, points, paidCoins] : {std::tuple(0, 0, 0), std::tuple(1, 40, 5'000)}) {
        m_player.setCounter("ann", "VIPLevel", level);
        fire("purchasedProduct", {"coinpack1", "T" + std::to_string(level), "$9.99"});
        EXPECT_EQ(m_player.getPlayerVIPPoints(), points);
        EXPECT_EQ(numberIn(m_cloud->row("UCounters", {{"UUID", textValue("ann")}}), "sCoins"), paidCoins);
    }
    EXPECT_EQ(m_player.getCredits(), 10'000);
}
