#include "lobby/LobbySlotZivazarScene.h"

#include "engine/Particles.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "widgets/NodeHelpers.h"

std::shared_ptr<LobbySlotZivazarScene> LobbySlotZivazarScene::create(const lobbydata& data)
{
    return initialised(new LobbySlotZivazarScene(data));
}

bool LobbySlotZivazarScene::init()
{
    setName("LobbySlotZivazarScene");
    if (!LobbyBrandSlotScene::init())
        return false;
    if (DataManager::getInstance()->havePrizeWheel())
        PlatformLink::getPrizeInventoryCount("PrizeWheel", "Prizes");
    return true;
}

bool LobbySlotZivazarScene::setupSceneRootNode(const std::shared_ptr<Node>& root)
{
    if (!LobbyBrandSlotScene::setupSceneRootNode(root))
        return false;
    if (!m_prevLobbyButton)
        return true;
    genericPulseLoop(m_prevLobbyButton, 1.1f, 0.5f);
    if (const auto sparks = deepGetChildByName<Particles>(root, "Particle_1")) {
        const Size size = m_prevLobbyButton->contentSize();
        sparks->restart();
        sparks->setPosition(m_prevLobbyButton->position() + Vec2 {-size.width / 2, size.height / 2});
        sparks->setZ(m_prevLobbyButton->z() - 1);
    }
    return true;
}

std::span<const LobbyBrandSlotScene::Check> LobbySlotZivazarScene::arrivalChecks() const
{
    using Scene = LobbySlotZivazarScene;
    static constexpr Check kChecks[] = {&Scene::checkJoinVIP, &Scene::checkPrizeWheel, &Scene::checkShowVIP,
        &Scene::checkThanksFB, &Scene::checkAppRate, &Scene::checkFBFriday, &Scene::checkRareze, &Scene::checkShowStore,
        &Scene::checkLoginFB, &Scene::checkFBFriends};
    return kChecks;
}

void LobbySlotZivazarScene::sendReminders() const
{
    if (DataManager::getInstance()->isQoDEnabled()) {
        remind("NPM1", 2, "Keep playing for the best of both worlds -- great slots and amazing trivia bonuses!");
        remind("NPM2", 4, "Collect your daily award by answering the Question of the Day!");
    }
    remind("NPM3", 8, "Complete 9 achievements to earn a Trophy and repeat bonus awards!");
}
