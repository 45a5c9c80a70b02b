#include "lobby/LobbySlotLumevaleScene.h"

std::shared_ptr<LobbySlotLumevaleScene> LobbySlotLumevaleScene::create(const lobbydata& data)
{
    return initialised(new LobbySlotLumevaleScene(data));
}

bool LobbySlotLumevaleScene::init()
{
    setName("LobbySlotLumevaleScene");
    return LobbyBrandSlotScene::init();
}

std::span<const LobbyBrandSlotScene::Check> LobbySlotLumevaleScene::arrivalChecks() const
{
    using Scene = LobbySlotLumevaleScene;
    static constexpr Check kChecks[] = {&Scene::checkJoinVIP, &Scene::checkShowVIP, &Scene::checkThanksFB,
        &Scene::checkAppRate, &Scene::checkFBFriday, &Scene::checkRareze, &Scene::checkShowStore, &Scene::checkLoginFB,
        &Scene::checkFBInvite, &Scene::checkFBFriends, &Scene::checkBells};
    return kChecks;
}

void LobbySlotLumevaleScene::sendReminders() const
{
    remind("NPM1", 2,
        "Keep playing Lumevale Slots for the best of both worlds -- great slots and amazing trivia bonuses!");
    remind("NPM3", 8, "Complete 9 achievements to earn a Trophy and repeat bonus awards!");
}
