#include <algorithm>

#include "start/StartTest.h"
#include "support/MachineOptions.h"

using testing::Contains;
using testing::Not;

namespace {
const std::string kNetworkLogin = "LocalDataManager.loginFacebook()";
const MachineOptions noManager(
    "StartTest.OffersTheMenuAgainWithoutAManagedSide", {"-Dapp.hide=com.kavrel.manager.LocalDataManager"});
}

TEST_F(StartTest, ShowsTheWelcomeForASecondToAKnownPlayer)
{
    launch();
    chooseGuest();
    finish();
    launch();
    m_driver.run(0.95f);
    EXPECT_EQ(sceneOnStage()->name(), "WelcomeScene");
    EXPECT_EQ(m_driver.reachable("button_guest"), nullptr);
    m_driver.run(0.1f);
    EXPECT_EQ(sceneOnStage()->name(), "LoadingScene");

    launch();
    m_driver.run(0.95f);
    PlatformLink::fatalError("test", 1, "late", "");
    m_driver.run(2);
    EXPECT_EQ(sceneOnStage()->name(), "FatalErrorScene");
}

TEST_F(StartTest, OffersTheMenuAgainAfterAFailedLogin)
{
    Managed::next("signIn", "fail");
    launch();
    tap("button_facebook");
    m_driver.run(0.2f);
    EXPECT_NE(m_driver.reachable("button_facebook"), nullptr);
    chooseNetwork("1001");
    EXPECT_EQ(finish(), "Lobby") << error();
}

TEST_F(StartTest, OffersTheMenuAgainWithoutAManagedSide)
{
    launch();
    tap("button_facebook");
    m_driver.run(0.2f);
    EXPECT_NE(m_driver.reachable("button_facebook"), nullptr);
}

TEST_F(StartTest, AsksTheNetworkAgainOnlyAfterALogout)
{
    launch();
    chooseNetwork("1001");
    finish();
    Managed::calls();
    launch(); // A new day.
    EXPECT_EQ(finish(), "Lobby");
    EXPECT_THAT(Managed::calls(), Not(Contains(kNetworkLogin)));

    Managed::next("signIn", "1002 token-1002");
    PlatformLink::Logout();
    m_driver.run(0.5f);
    EXPECT_EQ(finish(), "Lobby");
    EXPECT_THAT(Managed::calls(), Contains(kNetworkLogin));
    EXPECT_EQ(PlatformLink::getFBID(), "1002");
}

TEST_F(StartTest, TakesOneAnswerFromAnImpatientGuest)
{
    launch();
    tap("button_guest");
    m_driver.run(0.6f);
    const auto* const guest = m_driver.reachable("panel_root/button_guest");
    const auto* const network = m_driver.reachable("panel_root/button_facebook");
    ASSERT_TRUE(guest && network);
    const Vec2 places[] = {guest->toWorldFromAnchor({0, 0}), network->toWorldFromAnchor({0, 0})};
    for (const int place : {0, 0, 1, 0}) // Until the next scene comes.
        m_driver.tap(places[place]);
    EXPECT_EQ(finish(), "Lobby") << error();
    EXPECT_EQ(m_player.getLoginState(), loginStateGuest);
    const auto calls = m_cloud->calls();
    const auto isLogin = [](const LocalCloud::Call& call) { return call.name == "queryProfile"; };
    EXPECT_EQ(std::ranges::count_if(calls, isLogin), 2); // By the welcome and by the loading scene.
}
