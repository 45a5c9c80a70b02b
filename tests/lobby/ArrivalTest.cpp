/*
 * Enters the lobbies as players in different situations and checks which popup meets them first.
 * firstPopup() clears what earlier visits left, arrives, and looks at the scene before the queue.
 * The first test walks one player through a chain of states in two lobbies, and the second repeats
 * visits to see that the queue doesn't grow.
 */
#include <functional>

#include "lobby/LobbySlotLumevaleScene.h"
#include "lobby/LobbySlotZivazarScene.h"
#include "lobby/LobbyTest.h"
#include "widgets/NodeHelpers.h"

namespace {
// The days stored below count from 1 January 1970, a Thursday. 20462 leaves a remainder of 1 when
// divided by 7, so it is a Friday, and 20465 is the Monday after it.
constexpr int kDay = 86400;
// These values are returned through the same int as the HUDTab ids, so none may equal an id that a
// row expects.
constexpr int kNothing = 0;
constexpr int kVIPOffer = 1;
constexpr int kVIPDetail = 2;
constexpr int kVIPJoined = 3;

class ArrivalTest : public LobbyTest {
protected:
    // Which popup the player finds: one of the VIP programme's on the scene, else the first in the queue.
    template <class Scene> int firstPopup()
    {
        hud.forgetPopups(); // And what the last visit has left open.
        if (const auto open = hud.getHUDNode()->getChildByName("generic_panel_root"))
            open->removeFromParent();
        const auto layer = arrive<Scene>(lobby("Lobby"))->getModalLayer();
        // Each popup is recognised by a node that is looked for at any depth below the modal
        // layer.
        const std::pair<const char*, int> panels[]
            = {{"button_detail", kVIPOffer}, {"vipmeter", kVIPDetail}, {"button_collect", kVIPJoined}};
        for (const auto& [name, popup] : panels)
            if (deepGetChildByName(layer, name))
                return popup;
        const int first = hud.popupQueue().empty() ? kNothing : hud.popupQueue().front().id;
        return first == HUDTabIceBreaker ? kNothing : first; // That one comes after the checks.
    }
};
}

TEST_F(ArrivalTest, OffersWhatIsDueFirst)
{
    const struct {
        const char* what;
        std::function<void()> prepare; // On top of the rows before.
        int popup;
    } cases[] = {
        {"a new player whose mail may be lost", [this] { data.setVIPJoinFlag(DataManager::kVIPMailUnsure); },
            kVIPOffer},
        {"the same again", [] {}, kNothing},
        {"joining, not yet confirmed", [this] { data.setVIPJoinFlag(1); }, kNothing},
        {"confirmed", [this] { data.setVIPLevel(1); }, kVIPJoined},
        {"left before the award", [] {}, kVIPJoined},
        {"signed in with the network", [this] { data.setVIPJoinFlag(0), data.setLoginState(loginStateFacebook); },
            HUDTabSocialReward},
        {"paid for that", [this] { data.paidFB(); }, kNothing},
        {"on Friday", [this] { stage.clock()->advance(2 * kDay); }, HUDTabFriday},
        {"collected", [] { PlatformLink::saveSyncIntForKey(20462, "FBFriday"); }, kNothing},
        {"on Monday", [this] { stage.clock()->advance(3 * kDay); }, HUDTabWeeklyGift},
        {"collected", [] { PlatformLink::saveSyncIntForKey(20465, "Rareze"); }, kNothing},
    };
    for (const auto& [what, prepare, popup] : cases) {
        prepare();
        EXPECT_EQ(firstPopup<LobbySlotLumevaleScene>(), popup) << what;
        // The second lobby is entered without any change. The VIP offer was made in the first and
        // must not come again, while whatever is still uncollected must.
        EXPECT_EQ(firstPopup<LobbySlotZivazarScene>(), popup == kVIPOffer ? kNothing : popup) << what;
    }
}

// What still waits from earlier visits doesn't come twice, and hinders what would open at once.
TEST_F(ArrivalTest, QueuesNothingTwice)
{
    data.setLoginState(loginStateFacebook);
    data.setHasShownVIP();
    std::vector<int> waiting;
    for (int visit = 0; visit < 3; ++visit) {
        // A busy scene keeps the queue from being shown, so its entries last from visit to visit.
        hud.sceneBusy(true);
        arrive<LobbySlotLumevaleScene>(lobby("Lobby"));
        waiting.clear();
        for (const QueueData& popup : hud.popupQueue())
            waiting.push_back(popup.id);
    }
    // Three visits leave one entry of each kind, in this order. Doubled entries would make the
    // list longer.
    EXPECT_EQ(waiting, (std::vector<int> {HUDTabSocialReward, HUDTabIceBreaker}));
}
