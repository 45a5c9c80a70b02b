#include "slot/SlotBaseBurstScene.h"

#include "engine/Particles.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr float kBurstRate = 400;

void show(const Node& background, const char* name, bool isShown)
{
    if (const auto picture = background.getChildByName(name))
        picture->setOpacity(isShown ? 255 : 0);
}
}

bool SlotBaseBurstScene::setupForGame(
    const std::string& slot, const std::string& folder, const std::string& specFile, const std::string& configFile)
{
    if (!SlotBaseScene::setupForGame(slot, folder, specFile, configFile))
        return false;
    if (m_backgroundNode) {
        m_burst = deepGetChildByName<Particles>(m_backgroundNode, "b7_freespin_particle");
        stopStarburst();
    }
    return true;
}

bool SlotBaseBurstScene::state_bonus(bool entered)
{
    const bool goesOn = SlotBaseScene::state_bonus(entered);
    if (entered && m_currentBonus)
        showStarburst();
    else if (!entered && !m_currentBonus && !isWinLit())
        stopStarburst();
    return goesOn;
}

// Then the burst stays lit after a bonus: it would go out for two frames.
bool SlotBaseBurstScene::isWinLit() const
{
    const CelebrationLevel level = celebrationLevel(m_result->getTotalWin());
    return level == CelebrationLevel::Big || level == CelebrationLevel::Mega;
}

bool SlotBaseBurstScene::showMegaWin()
{
    showStarburst();
    return SlotBaseScene::showMegaWin();
}

bool SlotBaseBurstScene::showBigWin()
{
    showStarburst();
    return SlotBaseScene::showBigWin();
}

bool SlotBaseBurstScene::hideBigWin()
{
    stopStarburst();
    return SlotBaseScene::hideBigWin();
}

void SlotBaseBurstScene::light(bool isLit)
{
    if (!m_backgroundNode)
        return;
    show(*m_backgroundNode, "starburst", isLit);
    show(*m_backgroundNode, "starburst_0", !isLit);
}

void SlotBaseBurstScene::showStarburst()
{
    startSceneAnimation();
    light(true);
    if (m_burst) {
        m_burst->setEmissionRate(kBurstRate);
        m_burst->restart();
    }
}

void SlotBaseBurstScene::stopStarburst()
{
    stopSceneAnimation();
    light(false);
    if (m_burst)
        m_burst->stop();
}
