/*
 * Plays each title with one seed after another until the player holds its trophy, to prove that
 * all its achievements can be reached. Every play is rewarded without being shown, and the answers
 * to its trivia wins are reported by hand. The scene class follows the template that the title
 * names.
 */
#include <fstream>
#include <sstream>

#include "engine/Random.h"
#include "hud/HUDManager.h"
#include "player/PlayerTest.h"
#include "shell/GameApplication.h"
#include "slot/SlotSuperSequencesScene.h"
#include "support/RulesScene.h"

namespace {
// Somebody who plays one title again and again.
class TitleAchievementsTest : public PlayerTest, public testing::WithParamInterface<std::string> {
protected:
    // All that a play brings, before anything of it is shown. Only an answer is up to the player.
    void report(SlotBaseScene& scene, SlotResultSet& result)
    {
        scene.rewardPlay(result);
        // The stop index is that of the last stop, so it is included. Rewarding a play does not
        // answer its questions, hence the separate report for each trivia win.
        for (int stop = 0; stop <= result.getStopIndex(); ++stop)
            for (const windata& win : result.getWins(stop))
                if (win.kind == WinKind::Trivia)
                    HUDManager::getInstance()->checkAchievementTINGAMEFIRST(slot, 1);
    }

    template <class Scene> void playUntilTrophy()
    {
        std::ostringstream text;
        text << std::ifstream(specificationOf(slot)).rdbuf();
        RulesSceneOf<Scene> scene(text.str(), slot);
        ASSERT_TRUE(scene.isReady());
        // The trophy ends the loop early. Without one it stops after 20,000 plays, and the test
        // then names each achievement that is still open.
        for (uint32_t seed = 0; seed < 20'000 && data.getTrophyCount(data.getPlayerUUID(), slot) == 0; ++seed)
            report(scene, *scene.play(seed));
    }

    const std::string slot = GetParam();
};
}

TEST_P(TitleAchievementsTest, CanAllBeEarned)
{
    useContent();
    seedRandom(1); // Stamped reels are drawn from the system's source.
    // The name of the achievements file depends on the configuration, so the content has to be in
    // use first.
    const auto version = GameApplication::getConfigManager()->getString("achievementsVersion");
    data.loadAchievements("achievements_" + version + ".json");
    if (sceneTemplateOf(slot) == "superSequences")
        playUntilTrophy<SlotSuperSequencesScene>();
    else
        playUntilTrophy<SlotBaseScene>();
    for (int index = 0; index < kAchievementsPerSlot; ++index)
        EXPECT_TRUE(data.getUserAchievement(slot, index).earned) << data.getAchievementData(slot, index).description;
}

INSTANTIATE_TEST_SUITE_P(
    Titles, TitleAchievementsTest, testing::ValuesIn(slotTitles()), [](const auto& info) { return info.param; });
