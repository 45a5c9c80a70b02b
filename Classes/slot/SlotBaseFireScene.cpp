#include "slot/SlotBaseFireScene.h"

#include "engine/Particles.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr float kFirstFlameRate = 10;
constexpr float kFlameRateStep = 50;
constexpr Vec2 kLifted {0, 730};
constexpr float kLidSeconds = 2;
constexpr float kBurnOutSeconds = 2.7f;
}

bool SlotBaseFireScene::setupForGame(
    const std::string& slot, const std::string& folder, const std::string& specFile, const std::string& configFile)
{
    if (!SlotBaseScene::setupForGame(slot, folder, specFile, configFile))
        return false;
    if (!m_backgroundNode)
        return true;
    m_lid = deepGetChildByName(m_backgroundNode, "node_lid");
    m_bowls = {deepGetChildByName<Particles>(m_backgroundNode, "bowl_particle_1"),
        deepGetChildByName<Particles>(m_backgroundNode, "bowl_particle_2")};
    for (const auto& bowl : m_bowls)
        if (bowl)
            bowl->stop();
    return true;
}

bool SlotBaseFireScene::state_bonus(bool entered)
{
    const bool goesOn = SlotBaseScene::state_bonus(entered);
    if (entered && m_currentBonus)
        showFire();
    else if (!entered && !m_currentBonus)
        hideFire();
    return goesOn;
}

void SlotBaseFireScene::bonusSpinStart() { setFlameRate(m_flameRate + kFlameRateStep); }

void SlotBaseFireScene::setFlameRate(float rate)
{
    m_flameRate = rate;
    for (const auto& bowl : m_bowls)
        if (bowl)
            bowl->setEmissionRate(rate);
}

void SlotBaseFireScene::showFire()
{
    if (m_lid) {
        m_lid->stopAllActions(); // It may still wait to close.
        m_lid->runAction(Action::moveTo(kLidSeconds, kLifted));
    }
    setFlameRate(kFirstFlameRate);
    for (const auto& bowl : m_bowls)
        if (bowl)
            bowl->restart();
}

void SlotBaseFireScene::hideFire()
{
    for (const auto& bowl : m_bowls)
        if (bowl)
            bowl->stop();
    if (!m_lid)
        return;
    m_lid->stopAllActions();
    m_lid->runAction(Action::sequence({Action::delay(kBurnOutSeconds), Action::moveTo(kLidSeconds, {0, 0})}));
}
