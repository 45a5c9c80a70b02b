#include "shell/SceneFactories.h"

#include "lobby/LobbyCardVivizorScene.h"
#include "lobby/LobbyCardZivazarScene.h"
#include "lobby/LobbySlotLumevaleScene.h"
#include "lobby/LobbySlotZivazarScene.h"
#include "poker/CardPokerScene.h"
#include "slot/SlotBaseScene.h"
#include "trivia/TriviaScene.h"

namespace {
// These variants are not there yet.
std::shared_ptr<Scene> noSlotScene(const std::string&, const std::string&, const std::string&, const std::string&)
{
    return nullptr;
}
}

SceneFactories& SceneFactories::get()
{
    static SceneFactories factories {
        .slots = {{"basic", SlotBaseScene::creates}, {"superSequences", noSlotScene}, {"fire", noSlotScene},
            {"burst", noSlotScene}},
        .cards = {{"poker", CardPokerScene::createc}},
        .lobbies
        = {{"zivazar_slots", LobbySlotZivazarScene::create}, {"lumevale_slots", LobbySlotLumevaleScene::create},
            {"zivazar_poker", LobbyCardZivazarScene::create}, {"vivizor_poker", LobbyCardVivizorScene::create}},
        .questionOfTheDay = TriviaScene::creates,
    };
    return factories;
}
