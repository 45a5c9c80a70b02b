/*
 * Fills the leaderboards with results and checks what the HUD's boards and its list of friends
 * show of them. Results reach the cloud either straight through PlatformLink or by a spin that is
 * really played; then a tab is opened, a button picks the board, and the labels are read back by
 * node name. Rows carry no index, so their place on the screen decides the order. A result has to
 * be recorded before the board that should show it is opened.
 */
#include <gmock/gmock.h>

#include "engine/Director.h"
#include "engine/ScrollView.h"
#include "engine/Text.h"
#include "slot/SlotBaseScene.h"
#include "social/SocialTest.h"
#include "widgets/NodeHelpers.h"

using testing::ElementsAre;

namespace {
// Reads lists by the height of their rows, as the children of a scroll view need not be in the
// order in which they are seen.
class BoardsTest : public SocialTest {
protected:
    // What the rows of a list say, the highest first.
    std::vector<std::string> rows(const std::string& list, const std::string& label) const
    {
        // Height is negated so that an ascending sort puts the top row first: rows at y 300 and
        // 100 become -300 and -100. Rows of equal height fall back to the order of their texts.
        std::vector<std::pair<float, std::string>> found;
        const auto scroll = deepGetChildByName<ScrollView>(hud.getHUDNode(), list);
        // A list that isn't there gives an empty result, and a row without the label is skipped,
        // so a wrong name fails the comparison instead of crashing.
        if (scroll)
            for (const auto& row : scroll->container()->children())
                if (const auto text = deepGetChildByName<Text>(row, label))
                    found.emplace_back(-row->position().y, text->text());
        std::ranges::sort(found);
        std::vector<std::string> texts;
        for (auto& [y, text] : found)
            texts.push_back(std::move(text));
        return texts;
    }
    // An empty string means that no row of the list has such a label.
    std::string best(const std::string& label) const
    {
        const auto found = rows("scrollview", label);
        return found.empty() ? "" : found.front();
    }
};
}

TEST_F(BoardsTest, ShowTheBestOfEach)
{
    const std::string uuid = data.getPlayerUUID();
    // More than 32 bits can hold, so a value cut short anywhere on its way to the board would
    // show.
    PlatformLink::checkWinLB(uuid, "CoralDrift", 2'500'000'000, "Ann Marlow", "1001");
    // The multiple counts hundredths: 1,234,567 is shown as 12345.67x.
    PlatformLink::checkWinXLB(uuid, "CoralDrift", 1'234'567, "Ann Marlow", "1001");
    stage.settle();
    open(HUDTabLeaderboard);
    // An empty button stands for the board that is open from the start. The last case comes back
    // to that board by its button and expects the same row.
    const struct {
        const char* button;
        const char* title;
        const char* label;
        const char* name;
        const char* value;
    } cases[] = {
        {"", "HIGHEST LEVEL ACHIEVED", "label_level", "Bartholomew Featherstone", "1248"},
        {"button_win", "GREATEST SINGLE WIN (SLOTS)", "label_win", "Ann Marlow", "2.500B"},
        {"button_winx", "LARGEST SINGLE WIN MULTIPLE (SLOTS)", "label_win", "Ann Marlow", "12345.67x"},
        {"button_level", "HIGHEST LEVEL ACHIEVED", "label_level", "Bartholomew Featherstone", "1248"},
    };
    for (const auto& [button, title, label, name, value] : cases) {
        if (*button)
            stage.tap(button);
        stage.run(0.5f);
        EXPECT_EQ(stage.text("panel_root/label_title"), title);
        EXPECT_EQ(best("label_rank"), "1") << title;
        EXPECT_EQ(best("label_name"), name) << title;
        EXPECT_EQ(best(label), value) << title;
    }
}

TEST_F(BoardsTest, NameEverybody)
{
    // The letters of the first name are kept. The emoji and the blank can't be shown as names, so
    // both of those rows say "Player".
    for (const auto& [uuid, name] :
        {std::pair("1", "प्रिया"), std::pair("2", "\U0001F984 \U0001F469\u200D\U0001F52C"), std::pair("3", " ")})
        PlatformLink::checkWinLB(uuid, "CoralDrift", 2'500'000'000, name, "none");
    stage.settle();
    open(HUDTabLeaderboard);
    stage.tap("button_win");
    stage.run(0.5f);
    const auto names = rows("scrollview", "label_name");
    EXPECT_THAT(names, testing::Contains("प्रिया"));
    EXPECT_EQ(std::ranges::count(names, "Player"), 2);
}

TEST_F(BoardsTest, HaveAWinOnASlot)
{
    data.addEconomyData(1, 10, 1, 0, 0, 0, 10, 0);
    data.configureForLevel(1);
    // With 1,000 coins the bet uses up the balance, so the credits after the spin are the win
    // alone: 1,000 - 1,000 + 7,000.
    data.receiveCoins(0, 0, 1000, 0);
    const auto slot = SlotBaseScene::creates("CoralDrift", "CoralDrift", specificationOf("CoralDrift").filename(), "");
    ASSERT_TRUE(slot);
    Director::get().runScene(slot);
    ASSERT_TRUE(stage.runUntil([this] { return stage.canTap("button_spin"); }));
    slot->fixNextPlay(2570526147); // Brings seven times the bet of 1,000.
    stage.tap("button_spin");
    // The exact balance tells that the win has been paid; only then is the board opened.
    ASSERT_TRUE(stage.runUntil([this] { return data.getCredits() == 7000; }));
    open(HUDTabLeaderboard);
    // A win of 7,000 at a bet of 1,000 is a multiple of 7.00. Other players have rows here too, so
    // the value only has to be among them.
    for (const auto& [button, value] : {std::pair("button_win", "7,000"), std::pair("button_winx", "7.00x")}) {
        stage.tap(button);
        stage.run(0.5f);
        EXPECT_THAT(rows("scrollview", "label_win"), testing::Contains(value));
    }
}

TEST_F(BoardsTest, ShowOnlyTheOneChosenLast)
{
    open(HUDTabLeaderboard);
    // Holds back the trophy board's answer until the trivia board has been chosen, so that it
    // arrives late and must not fill the list.
    LocalCloud::current()->hold("Invoke", "scanLBTrophy");
    stage.tap("button_trophy");
    stage.tap("button_trivia");
    LocalCloud::current()->release();
    stage.run(1);
    EXPECT_TRUE(stage.text("panel_root/label_title").starts_with("MOST RIGHT ON 1ST GUESS"));
    EXPECT_EQ(best("label_trivia"), "214");
    EXPECT_EQ(best("label_trophy"), "");
}

TEST_F(BoardsTest, FriendsStandByLevelAndShowTheirTrophies)
{
    open(HUDTabFriends);
    stage.run(1);
    // The order is by number, not by text, which would put "7" first.
    EXPECT_THAT(rows("scroll_friends", "label_level"), ElementsAre("45", "34", "21", "12", "7"));
    // Counts the room's announcement as seen, so that it doesn't lie over the room.
    PlatformLink::saveLocalIntForKey(1, "TrophyMessage");
    stage.tap("button_view"); // In front lies the one that was added last: the highest.
    EXPECT_TRUE(stage.runUntil([&] { return stage.text("label_trophy") == "25500"; }, 20));
    EXPECT_EQ(stage.text("node_info/label_name"), "Frank Weber");
    EXPECT_FALSE(stage.canTap("button_collect"));
}
