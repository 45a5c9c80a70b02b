#include "engine/Button.h"
#include "engine/Sprite.h"
#include "engine/TestFolder.h"
#include "lobby/CarouselManager.h"
#include "lobby/LobbySlotLumevaleScene.h"
#include "lobby/LobbyTest.h"
#include "lobby/TutorialPanel.h"
#include "vip/GP_VIP_Joined.h"
#include "widgets/NodeHelpers.h"

class LobbyPartsTest : public LobbyTest { };

TEST_F(LobbyPartsTest, ComesBackToWhereThePlayerLeft)
{
    data.setVIPLevel(1);
    data.setHasShownVIP();
    const auto configuration = [](int tiles) {
        std::string slots;
        for (int i = 0; i < tiles; ++i)
            slots += std::string(i ? "," : "") + "\"Game" + std::to_string(i)
                + R"(": {"displayOnly": 1, "previewScene": "tile_NeonDancers.csb"})";
        return R"({"sceneFile": "Lobby.csb", "slotPosXSpacing": 340, "slots": {)" + slots + "}}";
    };
    const struct {
        int tiles;
        Vec2 to; // Of a finger that begins at the right.
        int percent;
    } cases[] = {{12, {1700, 600}, 0}, {12, {-9000, 600}, 100}, {2, {900, 600}, 0}};
    for (const auto& [tiles, to, percent] : cases) {
        PlatformLink::saveLocalIntForKey(0, "LobbyScrollPercent");
        const auto scene = arrive<LobbySlotLumevaleScene>(lobby("Lobby", configuration(tiles)));
        closeOffers();
        stage.drag({1700, 600}, to);
        stage.run(3);
        scene->saveScrollPosition();
        EXPECT_EQ(PlatformLink::getLocalIntForKey("LobbyScrollPercent"), percent) << tiles;
    }
    PlatformLink::saveLocalIntForKey(50, "LobbyScrollPercent");
    const auto scene = arrive<LobbySlotLumevaleScene>(lobby("Lobby", configuration(12)));
    scene->saveScrollPosition();
    EXPECT_EQ(PlatformLink::getLocalIntForKey("LobbyScrollPercent"), 50);
}

TEST_F(LobbyPartsTest, CutsFriendsToTheShapeOfTheirSeat)
{
    const TestFolder folder;
    folder.picture("shape.png", 100, 100, {255, 255, 255, 255});
    folder.picture("friend.png", 300, 100, {255, 255, 255, 255});
    const auto root = Node::create();
    const auto left = Node::create();
    left->setName("carousel_left");
    root->addChild(left);
    for (int i = 0; i < 3; ++i) {
        const auto button = Button::create();
        button->setName("button_carousel_" + std::to_string(i));
        left->addChild(button);
        const auto picture = Sprite::create("shape.png");
        picture->setName("friend_image_" + std::to_string(i));
        left->addChild(picture);
    }
    CarouselManager& carousel = *CarouselManager::getInstance();
    EXPECT_FALSE(carousel.loadCarouselSeats(root)) << "there is no right side";
    EXPECT_FALSE(carousel.getSeat(3));
    const auto seat = carousel.getSeat(2);
    ASSERT_TRUE(seat);
    seat->setName("nobody reads it");
    for (int i = 0; i < 2; ++i)
        seat->setPicture(Sprite::create("friend.png"));
    const auto pictures = deepSearch(root, "picture");
    ASSERT_EQ(pictures.size(), 1);
    EXPECT_EQ(pictures.front()->scale(), 1);
    for (int i = 0; i < 3; ++i)
        carousel.removeSeat(i);
}

TEST_F(LobbyPartsTest, TutorialsKeepTheQueueWaiting)
{
    hud.getTabData(1).panelFile = "panel_settings.csb";
    const auto panel = TutorialPanelLobby::create(1);
    ASSERT_TRUE(panel->loadPanel(1));
    hud.getHUDNode()->addChild(panel, 210);
    panel->slideOut();
    stage.run(0.5f);
    hud.queuePopup(HUDTabPinch, "", "");
    stage.run(3);
    EXPECT_TRUE(hud.isBusy());
    stage.tap("button_close");
    stage.run(3);
    EXPECT_FALSE(panel->parent());
    EXPECT_FALSE(hud.isBusy());
}

TEST_F(LobbyPartsTest, PaysNewMembersOnce)
{
    data.setVIPJoinFlag(1);
    data.setVIPLevel(1);
    present(GP_VIP_Joined::create("HUD", {960, 540}));
    EXPECT_EQ(stage.text("label_prize_2"), "500,000");
    stage.tap("button_collect");
    stage.tap(Vec2 {40, 500});
    stage.run(1);
    EXPECT_EQ(data.getCredits(), 500'000);
    EXPECT_EQ(data.getBells(), 100);
    EXPECT_EQ(data.getZodevUvira(), 90);
    EXPECT_EQ(data.getVIPJoinFlag(), 0);
    EXPECT_EQ(PlatformLink::getLocalIntForKey("VIPJoinFlag"), 1) << "gone before the coins are kept";
    data.setVIPJoinFlag(1);
    EXPECT_EQ(data.getVIPJoinFlag(), 0) << "paid again on another device";
}

TEST_F(LobbyPartsTest, FollowsWhatThePlayerJoinsAndBuysThere)
{
    data.setHasShownVIP();
    arrive<LobbySlotLumevaleScene>(lobby("Lobby"));
    closeOffers();
    EXPECT_TRUE(stage.canTap("button_icebreaker"));
    data.addPurchase();
    stage.run(0.1f);
    EXPECT_FALSE(stage.canTap("button_icebreaker"));

    for (const int flag : {DataManager::kVIPMailUnsure, 1}) { // Invited again.
        data.setVIPJoinFlag(flag);
        stage.run(1);
    }
    const size_t before = LocalCloud::current()->calls().size();
    stage.run(10);
    EXPECT_EQ(LocalCloud::current()->calls().size() - before, 1) << "by one check, not by two";
    data.setVIPLevel(1); // The mail is confirmed.
    stage.run(12);
    stage.tap("button_collect");
    EXPECT_EQ(data.getVIPJoinFlag(), 0);
    stage.run(30);
    EXPECT_FALSE(stage.canTap("button_collect"));
}
