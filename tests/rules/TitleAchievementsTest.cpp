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
    // What a play brings at once, and what its bonuses add while they are shown.
    void report(SlotBaseScene& scene, SlotResultSet& result)
    {
        scene.rewardPlay(result);
        for (int stop = 0; stop <= result.getStopIndex(); ++stop) {
            for (auto event = result.getFirstBonusEvent(stop); event; event = result.getNextBonusEvent(stop))
                if (event->triggerOnly == 0 && !event->templateName.empty())
                    hud.checkAchievementBONUSTEMPLATE(slot, event->templateName, 1);
            for (const windata& win : result.getWins(stop)) {
                if (win.kind == WinKind::Coins)
                    hud.checkAchievementFSPICKX(slot, static_cast<int>(win.amount / scene.getWager()), 1);
                if (win.kind == WinKind::PickedBox)
                    hud.checkAchievementFSPICK(
                        slot, scene.getSpec()->getStringArray("pickSpin.boxPrizeNames")[win.payline], 1);
                if (win.kind == WinKind::Trivia)
                    hud.checkAchievementTINGAMEFIRST(slot, 1);
            }
        }
    }

    template <class Scene> void playUntilTrophy()
    {
        std::ostringstream text;
        text << std::ifstream(specificationOf(slot)).rdbuf();
        RulesSceneOf<Scene> scene(text.str(), slot);
        ASSERT_TRUE(scene.isReady());
        for (uint32_t seed = 0; seed < 20'000 && data.getTrophyCount(data.getPlayerUUID(), slot) == 0; ++seed)
            report(scene, *scene.play(seed));
    }

    HUDManager& hud = *HUDManager::getInstance();
    const std::string slot = GetParam();
};
}

TEST_P(TitleAchievementsTest, CanAllBeEarned)
{
    useContent();
    seedRandom(1); // Stamped reels are drawn from the system's source.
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
