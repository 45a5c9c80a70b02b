#include <vector>

#include "engine/Http.h"
#include "engine/Texture.h"
#include "player/PlayerManager.h"
#include "player/PlayerTest.h"
#include "player/SocialNetwork.h"
#include "support/TestLog.h"

namespace {
std::shared_ptr<const HttpResponse> answer(const std::string& text)
{
    return std::make_shared<HttpResponse>(
        HttpResponse {.statusCode = 200, .hasSucceeded = true, .body = {text.begin(), text.end()}});
}
}

TEST_F(PlayerTest, SocialAddressesCarryNothingRaw)
{
    PlatformLink::setFBAccessToken("a&b=c/#");
    EXPECT_TRUE(socialNetworkAddress("../1?x=", "picture",
        {{"height",
            "2 0"}}).ends_with("/..%2F1%3Fx%3D/picture?height=2%200&access_token=a%26b%3Dc%2F%23"));
}

TEST_F(PlayerTest, FriendsReplyOfAnyShapeIsSafe)
{
    const std::pair<const char*, const char*> cases[] = {
        {"[]", ""},
        {R"({"data": 5})", ""},
        {R"({"data": {"id": "1", "name": "Ann"}})", ""},
        {R"({"data": [1, null, {"id": 2, "name": "Bo"}, {"name": "Cy"}, {"id": "4", "name": "Di"}]})", "Di"},
    };
    for (const auto& [reply, name] : cases) {
        data.resultFBFriends(answer(reply));
        stage.settle();
        PlatformLink::getFBFriends();
        stage.settle();
        EXPECT_EQ(data.getFBFriends().size(), *name ? 1 : 0) << reply;
        for (const FBFriend& entry : data.getFBFriends())
            EXPECT_EQ(entry.FriendName, name);
    }
    EXPECT_EQ(takeLog().size(), 2); // The list that should be an object.
}

TEST_F(PlayerTest, FriendIsPaidOnce)
{
    const auto load = [this] {
        PlatformLink::getFBFriends();
        stage.settle();
    };
    PlatformLink::updateFriendsList({{"1", "Ann", ""}, {"2", "Bo", ""}});
    stage.settle();
    load();
    data.paidNewFBFriend("2");
    stage.settle();
    for (const char* source : {"memory", "cloud"}) {
        ASSERT_EQ(data.getFBFriends().size(), 2);
        EXPECT_EQ(data.getFBFriends()[0].BonusAwarded, "No") << source;
        EXPECT_EQ(data.getFBFriends()[1].BonusAwarded, "Yes") << source;
        load();
    }
}

TEST_F(PlayerTest, FriendsThatComeLateReachNobodyElse)
{
    Http::setResponder([](auto&, auto&) { return answer(R"({"data": [{"id": "1", "name": "Ann"}]})"); });
    PlatformLink::setFBID("100");
    data.loginFacebook(true);
    data.updateFBFriends();
    signIn("player-2");
    stage.settle();
    Http::setResponder(nullptr);
    EXPECT_TRUE(LocalCloud::current()->rows("FBFriends").empty());
}

// The cloud learns his name after it has been asked for it.
TEST_F(PlayerTest, IsCalledByHisNameOnTheFirstDay)
{
    data.initPlayerProfile("Guest", "", "", "");
    PlayerManager& players = *PlayerManager::getInstance();
    for (const std::string& id : {data.getPlayerID(), std::string("friend")}) {
        players.addPlayer(id);
        players.resultFBProfile(id, answer(id == "friend" ? R"({"name": "Sam Lee"})" : R"({"name": "Ann Marlow"})"));
    }
    EXPECT_EQ(data.getName(), "Ann Marlow");
}

TEST_F(PlayerTest, BrokenPictureKeepsTheOld)
{
    PlayerManager& players = *PlayerManager::getInstance();
    players.addPlayer("friend");
    const std::vector<uint8_t> grey(4, 128);
    const auto picture = Texture::createFromIntensities(grey, 2);
    players.setPlayerPicture("friend", picture);
    players.resultFBPicture("friend", answer("no picture"));
    players.resultFBPicture("friend", nullptr);
    players.addPlayer("friend"); // Known already.
    EXPECT_EQ(players.getPlayer("friend")->picture, picture);
    players.resultFBProfile("friend", answer(R"({"name": "Sam Lee", "first_name": "Sam"})"));
    EXPECT_EQ(players.getPlayer("friend")->firstName, "Sam");
    players.resultFBProfile("stranger", answer(R"({"name": "Sam Lee"})"));
    EXPECT_FALSE(players.exists("stranger"));
}
