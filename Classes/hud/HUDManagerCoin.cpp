// The coin that flies from the balance to the experience bar at each play. For VIP players a bell coin flies along.
#include "hud/HUDManager.h"

#include "engine/Particles.h"
#include "player/DataManager.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr const char* kSparksFile = "TouchParticles.plist";
constexpr float kFlightSeconds = 0.5f;
constexpr float kSparksDelay = 0.03f;
constexpr float kReturnSeconds = 0.5f;

void returnHome(const std::shared_ptr<Node>& coin, Vec2 home)
{
    if (coin->position() == home)
        return;
    coin->setPosition(home);
    coin->stopAllActions();
    coin->setOpacity(255);
    coin->setVisible(true);
}
}

bool HUDManager::sendsBellCoin() const { return m_bellCoin && DataManager::getInstance()->getVIPLevel() > 0; }

void HUDManager::bindSparks()
{
    if (m_experience && m_coin)
        addSparks(m_coinParticles, kSparksFile, m_coin, m_coinHome, 0);
    if (!m_bellIcon || !sendsBellCoin())
        return;
    addSparks(m_bellParticles, kSparksFile, m_bellCoin, m_bellCoinHome, -1);
    m_bellTarget = m_bellCoin->parent()->toLocal(m_bellIcon->parent()->toWorld(m_bellIcon->position()));
}

// The sparks ride with the coin, at its home's distance from its corner.
void HUDManager::addSparks(
    std::shared_ptr<Particles>& sparks, const std::string& file, const std::shared_ptr<Node>& coin, Vec2 home, int z)
{
    if (sparks)
        sparks->removeFromParent();
    sparks = Particles::create(file);
    if (!sparks)
        return;
    if (file == kSparksFile)
        sparks->setLife({0.3f, 0});
    sparks->setPosition(home);
    coin->addChild(sparks, z);
    sparks->stop();
}

void HUDManager::swapCoinParticle(const std::string& file)
{
    if (m_coin)
        addSparks(m_coinParticles, file, m_coin, m_coinHome, 0);
    if (m_bellParticles)
        m_bellParticles->removeFromParent();
    m_bellParticles = nullptr;
    if (sendsBellCoin())
        addSparks(m_bellParticles, file, m_bellCoin, m_bellCoinHome, 0);
}

void HUDManager::pulseCoin()
{
    if (m_coin)
        genericPulse(m_coin, 1.5f, 0.25f, 1);
}

void HUDManager::HUDXPAnimation()
{
    if (!m_coin)
        return;
    const float bend = -2 * m_coinHome.y;
    returnHome(m_coin, m_coinHome);
    m_coin->runAction(Action::bezierTo(kFlightSeconds, {0, bend}, {850, bend}, m_coinTarget));
    if (m_coinParticles)
        m_coin->callAfter(kSparksDelay, [sparks = std::weak_ptr(m_coinParticles)] {
            if (const auto living = sparks.lock())
                living->restart();
        });
    if (m_experience)
        m_experience->callAfter(kFlightSeconds, [this] { pulseXP(); });
    m_coin->callAfter(kFlightSeconds, [this] { revealCoin(); });
    if (!sendsBellCoin())
        return;

    returnHome(m_bellCoin, m_bellCoinHome);
    m_bellCoin->setOpacity(255);
    m_bellCoin->setVisible(true);
    m_bellCoin->runAction(Action::bezierTo(kFlightSeconds, {0, bend}, {450, bend}, m_bellTarget));
    if (m_bellParticles)
        m_bellCoin->callAfter(kSparksDelay, [sparks = std::weak_ptr(m_bellParticles)] {
            if (const auto living = sparks.lock())
                living->restart();
        });
    if (m_bellIcon)
        m_bellIcon->callAfter(kFlightSeconds, [this] { pulseXP(); });
}

void HUDManager::pulseXP()
{
    if (m_experience)
        genericPulse(m_experience, 1.5f, 0.4f, 1);
    if (m_bellIcon && sendsBellCoin())
        genericPulse(m_bellIcon, 1.5f, 0.4f, 1);
}

void HUDManager::revealCoin()
{
    genericPulse(m_coin, 1.3f, 0.3f, 1);
    m_coin->setOpacity(0);
    if (m_coinParticles)
        m_coinParticles->stop();
    if (m_bellCoin)
        m_bellCoin->setOpacity(0);
    if (m_bellParticles)
        m_bellParticles->stop();
    m_coin->callAfter(kReturnSeconds, [this] { resetCoinAnim(); });
}

void HUDManager::resetCoinAnim()
{
    m_coin->setPosition(m_coinHome);
    genericPulse(m_coin, 1.3f, 0.3f, 1);
    if (m_bellCoin)
        m_bellCoin->setPosition(m_bellCoinHome);
    m_coin->callAfter(0.01f, [this] { showCoin(); });
}

void HUDManager::showCoin()
{
    m_coin->setOpacity(255);
    m_coin->setVisible(true);
    show(m_bellCoin, false);
}
