#include "shell/SceneFactories.h"

#include "lobby/LobbyCardVivizorScene.h"
#include "lobby/LobbyCardZivazarScene.h"
#include "lobby/LobbySlotLumevaleScene.h"
#include "lobby/LobbySlotZivazarScene.h"
#include "poker/CardPokerScene.h"
#include "slot/SlotBaseBurstScene.h"
#include "slot/SlotBaseFireScene.h"
#include "slot/SlotBaseScene.h"
#include "slot/SlotSuperSequencesScene.h"
#include "trivia/TriviaScene.h"

SceneFactories& SceneFactories::get()
{
    static SceneFactories factories {
        .slots = {{"basic", SlotBaseScene::creates}, {"superSequences", SlotSuperSequencesScene::creates},
            {"fire", SlotBaseFireScene::creates}, {"burst", SlotBaseBurstScene::creates}},
        .cards = {{"poker", CardPokerScene::createc}},
        .lobbies
        = {{"zivazar_slots", LobbySlotZivazarScene::create}, {"lumevale_slots", LobbySlotLumevaleScene::create},
            {"zivazar_poker", LobbyCardZivazarScene::create}, {"vivizor_poker", LobbyCardVivizorScene::create}},
        .questionOfTheDay = TriviaScene::creates,
    };
    return factories;
}
