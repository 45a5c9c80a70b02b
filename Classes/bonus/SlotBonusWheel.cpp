#include "bonus/SlotBonusWheel.h"

#include "base/ConfigManager.h"
#include "engine/Log.h"
#include "hud/ScreenCover.h"
#include "minigames/SAB_GameWheel.h"
#include "rules/SeededRNG.h"
#include "rules/SlotResultSet.h"
#include "shell/GameApplication.h"
#include "slot/SlotBaseScene.h"

bool SlotBonusWheel::loadSpecData() { return SlotBonus::loadSpecData() && loadWheelData(); }

bool SlotBonusWheel::loadWheelData()
{
    const std::string& section = m_config.wheelData;
    const std::string sheet = m_spec->getString(section + ".wheelSheet");
    log("loadWheelData: prefix: %s, sheet: %s, segments: %d", section.c_str(), sheet.c_str(),
        m_spec->getInt(section + ".segmentCount"));
    if (sheet.empty()) {
        log(LogLevel::Error, "", "SlotBonusWheel::loadWheelData: missing wheel segment sprite sheet");
        return false;
    }
    const SpecKeys keys(*m_spec, section);
    m_wheels = readWheelSets(keys, WheelSegmentType::Bonus);
    return !m_wheels.empty() && m_config.isFaultless(keys);
}

int64_t SlotBonusWheel::evaluate(SlotResultSet& result, SeededRNG& random, int& stop, SymbolName triggerSymbol,
    int triggerCount, const std::vector<int>& countsByReel)
{
    SlotBonus::evaluate(result, random, stop, triggerSymbol, triggerCount, countsByReel);
    for (const WheelSegments& segments : m_wheels) {
        const int own = m_stopIndex = stop = addFurtherStop();
        const int drawn = static_cast<int>(random.randMod(static_cast<uint32_t>(wheelWeight(segments))));
        const int index = segmentIndexByWeight(segments, drawn);
        const WheelSegmentData& segment = segments.at(index);
        result.addStops(own, {index});
        windata win {.payline = index};
        if (segment.type == WheelSegmentType::SuperWheel) {
            win.kind = WinKind::SuperWheel;
            result.getWins(own).push_back(win);
            continue;
        }
        if (segment.type == WheelSegmentType::Bonus) {
            win.kind = WinKind::HandOver;
            result.getWins(own).push_back(win);
            return evaluateBonus({"SlotBonusWheel", 378}, segment.name, stop, {});
        }
        win.kind = WinKind::Coins;
        win.amount = segment.value * scene().getBetMultiple();
        result.getWins(own).push_back(win);
        result.setTotalWin(result.getTotalWin() + win.amount);
        return win.amount;
    }
    return 0;
}

std::shared_ptr<Node> SlotBonusWheel::getBonusLayer() const { return scene().getModalLayer(); }

bool SlotBonusWheel::slotbonus_trigger(bool entered)
{
    if (!entered) {
        if (!m_timer.waitFor(m_triggerCelebrationTime))
            return true;
        endTriggerCelebration();
        return false;
    }
    m_timer.mark();
    runTriggerCelebration(6, 2, "Wheel");
    m_stopIndex = m_startStopIndex;
    m_gameWheel = SAB_GameWheel::create(m_scenePath, scene(),
        {.config = m_spec,
            .dataSection = m_config.wheelData,
            .wheelName = m_config.wheelStart,
            .analyticsCategory = "Wheel",
            .analyticsItem = scene().getSlotName() + "Wheel"});
    if (!m_gameWheel)
        GameApplication::showFatalError(
            "slotbonus_trigger", 79, "Configuration error, unable to load In-Game Wheel", "");
    return true;
}

bool SlotBonusWheel::slotbonus_ready(bool) { return ScreenCover::isAnyOpen(); }

bool SlotBonusWheel::slotbonus_play(bool entered)
{
    if (!m_gameWheel)
        return true; // The fatal error is being shown.
    if (entered) {
        m_gameWheel->RunBonus(getBonusLayer(), {960, 530}, 100, *m_result, m_stopIndex);
        return true;
    }
    if (!m_gameWheel->IsBonusDone())
        return true;
    m_bonusWin = m_gameWheel->getWinAmount();
    std::exchange(m_gameWheel, nullptr)->EndBonus();
    return false;
}

bool SlotBonusWheel::slotbonus_depart(bool entered)
{
    if (entered && m_bonusWin != 0) {
        m_timer.mark();
        return true;
    }
    if (!entered && !m_timer.waitFor(0.1f))
        return true;
    scene().clearBackgroundCover();
    removeBonusScene();
    return false;
}
