#include <map>

#include <gtest/gtest.h>

#include "cloud/LocalCloud.h"
#include "engine/Driver.h"
#include "engine/Http.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "support/Content.h"
#include "support/Managed.h"
#include "support/Stage.h"

namespace {
class IdentityTest : public testing::Test {
protected:
    IdentityTest()
    {
        Http::setResponder([this](const std::string& url, const std::string&) {
            m_url = url;
            return std::make_shared<const HttpResponse>(reply(R"({"name": "Ann Lee", "first_name": "Ann"})"));
        });
    }
    ~IdentityTest() override { Http::setResponder(nullptr); }

    static HttpResponse reply(const std::string& body)
    {
        return {.statusCode = 200, .hasSucceeded = true, .body = {body.begin(), body.end()}};
    }
    void signInAsGuest()
    {
        PlatformLink::LoginGuest();
        m_driver.settle();
    }
    void signInAs(const std::string& socialId)
    {
        Managed::next("signIn", socialId + " token");
        PlatformLink::LoginFB();
        m_driver.settle();
        EXPECT_EQ(PlatformLink::getFBID(), socialId);
        PlatformLink::confirmFBUser(socialId);
        m_driver.settle();
    }
    std::string linked(const std::string& socialId) const
    {
        return textIn(m_cloud->row("FacebookUsers", {{"FacebookID", textValue(socialId)}}), "UUID");
    }
    Item profile(const std::string& uuid) const { return m_cloud->row("UProfile", {{"UUID", textValue(uuid)}}); }

    Driver m_driver;
    std::shared_ptr<LocalCloud> m_cloud = LocalCloud::current();
    DataManager& m_player = *DataManager::getInstance();
    std::string m_url;
};
}

TEST_F(IdentityTest, MakesAGuestOnceAndKnowsItAgain)
{
    const size_t strangers = m_cloud->rows("UCounters").size();
    signInAsGuest();
    EXPECT_TRUE(PlatformLink::isLoggedIn());
    EXPECT_TRUE(m_player.playerReady());
    EXPECT_EQ(m_player.getCredits(), 2'500'000);
    const std::string guest = m_player.getPlayerUUID();
    EXPECT_EQ(PlatformLink::getLocalStringForKey("GuestUUID"), guest);
    EXPECT_EQ(m_player.getPlayerName(), "Guest");
    signInAsGuest();
    EXPECT_EQ(m_player.getPlayerUUID(), guest);
    EXPECT_EQ(m_cloud->rows("UCounters").size(), strangers + 1);
}

TEST_F(IdentityTest, GivesUpAGuestWhoseRowsWereNeverWritten)
{
    m_cloud->fail("PutItem", "", "cut", 1);
    signInAsGuest();
    EXPECT_FALSE(PlatformLink::isLoggedIn());
    signInAsGuest();
    EXPECT_TRUE(PlatformLink::isLoggedIn());

    m_cloud->reply("queryProfile", "{}"); // One odd answer costs nobody the account.
    signInAsGuest();
    EXPECT_NE(PlatformLink::getLocalStringForKey("GuestUUID"), "");
}

TEST_F(IdentityTest, GivesTheGuestToTheFirstSocialUserOnly)
{
    signInAsGuest();
    const std::string guest = m_player.getPlayerUUID();
    m_cloud->put("UCounters", {{"UUID", textValue(guest)}, {"Credits", numberValue(77)}});
    signInAs("100");
    EXPECT_EQ(m_player.getPlayerUUID(), guest);
    EXPECT_EQ(m_player.getCredits(), 77);
    EXPECT_EQ(linked("100"), guest);
    EXPECT_EQ(textIn(profile(guest), "Name"), "Ann Lee");
    EXPECT_TRUE(m_url.starts_with("https://")) << m_url;
    EXPECT_TRUE(m_url.ends_with("access_token=token")) << m_url;

    signInAs("200");
    EXPECT_NE(linked("200"), guest);
    EXPECT_EQ(m_player.getPlayerUUID(), linked("200"));
    EXPECT_EQ(m_player.getCredits(), 2'500'000);
    signInAs("100");
    EXPECT_EQ(m_player.getPlayerUUID(), guest);
}

TEST_F(IdentityTest, LinksNobodyToAPlayerWithoutRows)
{
    m_cloud->fail("PutItem", "Lumevale_UCounters", "cut", 1);
    signInAs("100");
    EXPECT_EQ(linked("100"), "");
    EXPECT_FALSE(m_player.playerReady());
    m_cloud->fail("GetItem", "Lumevale_FacebookUsers", "cut", 1);
    signInAs("100");
    EXPECT_EQ(linked("100"), "");
    signInAs("100");
    EXPECT_EQ(m_player.getPlayerUUID(), linked("100"));
}

TEST_F(IdentityTest, HealsALinkThatWasCutShort)
{
    signInAsGuest();
    const std::string guest = m_player.getPlayerUUID();
    m_cloud->fail("PutItem", "Lumevale_FacebookUsers", "cut", 1);
    for (const char* owner : {"", guest.c_str()}) {
        signInAs("100");
        EXPECT_EQ(linked("100"), owner);
    }
    EXPECT_EQ(m_player.getPlayerUUID(), guest);
}

TEST_F(IdentityTest, LinksNobodyToAGuestWhoseRowsWereNeverWritten)
{
    m_cloud->fail("PutItem", "", "cut", 1);
    m_cloud->fail("Invoke", "queryProfile", "cut", 1); // So nobody knows that they are missing.
    signInAsGuest();
    signInAs("100");
    EXPECT_TRUE(m_player.playerReady());
    EXPECT_EQ(m_player.getCredits(), 2'500'000);
}

TEST_F(IdentityTest, AddsCoinsThatComeDuringTheSignInToTheBalance)
{
    writeConfig("Store.json", R"({"purchaseData": {"pack": {"startCoins": 7000, "price": 99}}})");
    m_player.loadStoreData("Store.json");
    signInAsGuest();
    signInAs("100");
    signInAs("200");
    for (const int balance : {2'500'000, 2'507'500}) { // After another player, then after the same.
        m_cloud->hold("Invoke", "queryCounters"); // It is still on its way.
        m_cloud->reply("queryCounters", R"({"Item": {"Credits": {"N": ")" + std::to_string(balance) + R"("}}})");
        PlatformLink::LoginGuest();
        Managed::fire("rewardCoins", {"500", "Gift"});
        Managed::fire("purchasedProduct", {"pack", "T" + std::to_string(balance), "$0.99"});
        m_driver.run(1);
        m_cloud->release();
        m_driver.settle();
        EXPECT_EQ(m_player.getCredits(), balance + 7500);
    }
    const Item counters = m_cloud->row("UCounters", {{"UUID", textValue(m_player.getPlayerUUID())}});
    EXPECT_EQ(numberIn(counters, "Credits"), 2'515'000);
}

TEST_F(IdentityTest, DropsWhatASignInThatWasGivenUpStillBrings)
{
    signInAs("100");
    const std::string player = m_player.getPlayerUUID();
    for (const bool fails : {false, true}) {
        PlatformLink::saveLocalStringForKey("", PlatformLink::kGuestKey);
        m_cloud->hold("PutItem", "Lumevale_UCounters");
        if (fails)
            m_cloud->fail("PutItem", "Lumevale_UCounters", "cut", 1);
        PlatformLink::LoginGuest();
        m_driver.run(1);
        signInAs("100");
        m_cloud->release();
        m_driver.settle();
        EXPECT_EQ(m_player.getPlayerUUID(), player);
        EXPECT_EQ(m_player.getCredits(), 2'500'000);
        EXPECT_EQ(sceneOnStage(), nullptr) << "an error of that sign-in";
    }
    Managed::next("signIn", "never");
    PlatformLink::LoginFB();
    signInAsGuest();
    for (const auto& [answer, arguments] : std::map<std::string, std::vector<std::string>> {
             {"setFBID", {"100", "token"}}, {"failedFBLogin", {}}, {"setFBLoginSuccess", {}}})
        Managed::fire(answer, arguments);
    m_driver.settle();
    EXPECT_EQ(PlatformLink::getFBID(), "");
    EXPECT_FALSE(PlatformLink::hasLoginFailed());
}

TEST_F(IdentityTest, LosesNoCoinsToARefusedSave)
{
    signInAs("100");
    signInAsGuest();
    m_cloud->fail("Invoke", "saveBellData", "cut", 1);
    m_player.receiveCoins(0, 0, 7'000, 0);
    m_driver.settle();
    m_driver.step(5.1f);
    m_player.update(0);
    m_driver.settle();
    const auto saved = [&] {
        return numberIn(m_cloud->row("UCounters", {{"UUID", textValue(m_player.getPlayerUUID())}}), "Credits");
    };
    EXPECT_EQ(saved(), 2'507'000);

    m_cloud->functionError("saveBellData", "out of memory");
    m_player.receiveCoins(0, 0, 500, 0);
    signInAsGuest();
    EXPECT_EQ(m_player.getCredits(), 2'507'500);
    signInAs("100");
    EXPECT_EQ(m_player.getCredits(), 2'500'000);
    signInAsGuest();
    EXPECT_EQ(m_player.getCredits(), 2'507'500);
    EXPECT_EQ(saved(), 2'507'000);
}

TEST_F(IdentityTest, DropsAProfileThatComesTooLate)
{
    signInAsGuest();
    const std::string first = m_player.getPlayerUUID();
    PlatformLink::updateFBProfile(first, "100");
    m_player.initPlayer("another");
    m_driver.settle();
    EXPECT_EQ(textIn(profile(first), "Name"), "Guest");
    EXPECT_TRUE(profile("another").empty());
}

TEST_F(IdentityTest, KeepsWhatTheNetworkDoesNotTell)
{
    const std::pair<HttpResponse, const char*> cases[] = {
        {{.error = "timeout"}, "FatalErrorScene"},
        {{.statusCode = 500, .hasSucceeded = true}, "FatalErrorScene"},
        {reply("no JSON"), ""},
        {reply(R"({"name": "Ann Lee"})"), ""},
    };
    signInAsGuest();
    const std::string id = m_player.getPlayerUUID();
    m_cloud->put("UProfile", {{"UUID", textValue(id)}, {"Name", textValue("Guest")}, {"Email", textValue("a@b.c")}});
    for (const auto& [response, scene] : cases) {
        EXPECT_EQ(textIn(profile(id), "Name"), "Guest");
        Director::get().runScene(Scene::create());
        PlatformLink::receiveFBProfile(id, std::make_shared<const HttpResponse>(response));
        m_driver.settle();
        EXPECT_EQ(sceneOnStage()->name(), scene) << response.statusCode << response.text();
    }
    EXPECT_EQ(textIn(profile(id), "Name"), "Ann Lee");
    EXPECT_EQ(textIn(profile(id), "Email"), "a@b.c");
    EXPECT_FALSE(m_cloud->calls().back().isOnEngineThread) << "a dead line would freeze the picture";
}
