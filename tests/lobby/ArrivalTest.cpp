#include <functional>

#include "lobby/LobbySlotLumevaleScene.h"
#include "lobby/LobbySlotZivazarScene.h"
#include "lobby/LobbyTest.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr int kDay = 86400;
constexpr int kNothing = 0;
constexpr int kVIPOffer = 1;
constexpr int kVIPDetail = 2;
constexpr int kVIPJoined = 3;

class ArrivalTest : public LobbyTest {
protected:
    // Which popup the player finds: one of the VIP programme's on the scene, else the first in the queue.
    template <class Scene> int firstPopup()
    {
        const size_t queued = hud.popupQueue().size();
        const auto layer = arrive<Scene>(lobby("Lobby"))->getModalLayer();
        const std::pair<const char*, int> panels[]
            = {{"button_detail", kVIPOffer}, {"vipmeter", kVIPDetail}, {"button_collect", kVIPJoined}};
        for (const auto& [name, popup] : panels)
            if (deepGetChildByName(layer, name))
                return popup;
        const int first = hud.popupQueue().size() > queued ? hud.popupQueue()[queued].id : kNothing;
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
        {"a new player", [] {}, kVIPOffer},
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
        EXPECT_EQ(firstPopup<LobbySlotZivazarScene>(), popup == kVIPOffer ? kNothing : popup) << what;
    }
}
