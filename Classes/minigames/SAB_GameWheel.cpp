#include "minigames/SAB_GameWheel.h"

#include <algorithm>

#include "base/NumberFormat.h"
#include "bonus/SlotBonus.h"
#include "engine/Log.h"
#include "player/DataManager.h"
#include "rules/SlotResultSet.h"
#include "slot/SlotBaseScene.h"

SAB_GameWheel::SAB_GameWheel(const std::string& assetPath, SlotBaseScene& scene, WheelSetup setup)
    : SAB_Wheel(std::move(setup))
    , m_scene(scene)
{
    m_assetPath = assetPath;
}

std::shared_ptr<SAB_GameWheel> SAB_GameWheel::create(
    const std::string& assetPath, SlotBaseScene& scene, WheelSetup setup)
{
    return initialised(new SAB_GameWheel(assetPath, scene, std::move(setup)));
}

SAB_GameWheel::~SAB_GameWheel() { log("SAB_GameWheel deleted"); }

void SAB_GameWheel::RunBonus(
    const std::shared_ptr<Node>& parent, Vec2 position, int z, SlotResultSet& result, int& stopIndex)
{
    m_result = &result;
    m_resultStop = &stopIndex;
    SAB_Wheel::RunBonus(parent, position, z);
}

int SAB_GameWheel::getWheelStop()
{
    const std::vector<int>& stops = m_result->getStops(*m_resultStop);
    return stops.empty() ? 0 : stops.front();
}

bool SAB_GameWheel::Wheel_State_Launch_Bonus(bool entered)
{
    if (entered) {
        m_timer.mark();
        const bonusevent* const event = m_result->getFirstBonusEvent(*m_resultStop);
        m_bonus = event ? m_scene.getBonusTemplate(event->templateName) : nullptr;
        if (m_bonus) {
            m_bonus->reset(event, *m_resultStop, *m_resultStop + 1);
        } else {
            ++*m_resultStop; // Used all the same.
        }
        return true;
    }
    if (!Wheel_State_Wait_Bonus(false))
        return false;
    if (!m_timer.waitFor(m_bonus->getTriggerCelebrationTime())) // That plays with the wheel in view.
        return true;
    hideWheel();
    return false;
}

bool SAB_GameWheel::Wheel_State_Wait_Bonus(bool)
{
    if (!m_bonus)
        return false;
    if (m_bonus->update(m_frameSeconds))
        return true;
    *m_resultStop = std::exchange(m_bonus, nullptr)->getStopIndex();
    return false;
}

bool SAB_GameWheel::Wheel_State_Rollup(bool entered)
{
    if (entered) {
        const int64_t amount = getSegmentValue(getWheelIndex(), getStoppedSegment());
        const int bet = DataManager::getInstance()->getBetMultiple();
        m_winAmount = amount * bet;
        coinBurst(static_cast<float>(m_winAmount) / (static_cast<float>(std::max(bet, 1)) * 50));
        playWheelSound("S_Wheel_Rollup_0420sec.caf");
        ++*m_resultStop;
        showTotal("You Won " + commaString(amount, true) + " x " + commaString(bet, true) + " = "
            + commaString(m_winAmount, true));
    }
    return waitForTotal(entered);
}

bool SAB_GameWheel::Wheel_State_Superwheel_Swap(bool entered)
{
    if (entered) {
        ++*m_resultStop;
        log("Wheel_State_Superwheel_Swap: New stopIndex: %d", *m_resultStop);
    }
    return SAB_Wheel::Wheel_State_Superwheel_Swap(entered);
}
