#include "bonus/SlotBonusStamp.h"

#include <algorithm>
#include <cstdlib>

#include "base/ConfigManager.h"
#include "engine/Random.h"
#include "platform/PlatformLink.h"
#include "rules/ReelStripSet.h"
#include "rules/SlotResultSet.h"
#include "slot/ReelGroupNode.h"
#include "slot/SlotBaseScene.h"

namespace {
constexpr uint32_t kChances = 1000;
constexpr float kSecondsPerReel = 0.333f;
constexpr float kSecondsPerSpin = 0.43f;

uint32_t inThousand(double chance) { return static_cast<uint32_t>(std::clamp(chance, 0.0, 1.0) * kChances); }
}

bool SlotBonusStamp::loadSpecData()
{
    m_stampChance = getSpecDouble(".stampChance");
    m_stampSymbol = getSpecString(".stampSymbol");
    m_stampReelSpeed = getSpecInt(".stampReelSpeed");
    m_stampSounds = m_spec->getStringArray(m_templateName + ".stampSounds");
    m_mooSounds = m_spec->getStringArray(m_templateName + ".mooSounds");
    m_finalStampDelay = static_cast<float>(getSpecDouble(".finalStampDelay"));
    m_wild2x = getSpecInt(".Wild2x");
    if (usesSecondStamp()) {
        m_secondStamp = getSpecString(".secondStamp");
        m_secondStampChance = getSpecDouble(".secondStampChance");
    }
    return SlotBonusFreespin::loadSpecData();
}

std::vector<int> SlotBonusStamp::reelsToStamp(
    const std::vector<std::string>& named, std::vector<int> countsByReel) const
{
    if (!named.empty())
        countsByReel.clear();
    countsByReel.resize(static_cast<size_t>(m_reelColumns), 0);
    for (const std::string& parameter : named) {
        const int reel = std::atoi(parameter.c_str());
        if (reel >= 0 && reel < m_reelColumns)
            countsByReel[reel] = 1;
    }
    return countsByReel;
}

int64_t SlotBonusStamp::evaluate(SlotResultSet& result, SeededRNG& random, int& stop, SymbolName triggerSymbol,
    int triggerCount, const std::vector<int>& countsByReel)
{
    const bool isNamed = result.getLastBonusTemplate() == m_templateName;
    const auto reels
        = reelsToStamp(isNamed ? result.getLastBonusParameters() : std::vector<std::string> {}, countsByReel);
    return SlotBonusFreespin::evaluate(result, random, stop, triggerSymbol, triggerCount, reels);
}

// What was evaluated last may have been for another event.
void SlotBonusStamp::reset(const bonusevent* event, int triggerStop, int startStop)
{
    SlotBonusFreespin::reset(event, triggerStop, startStop);
    std::vector<int> counts;
    for (int reel = 0; event && m_result && reel < m_reelColumns; ++reel)
        counts.push_back(m_result->countSymbols(event->symbol, reel, triggerStop));
    m_reelCounts = reelsToStamp(event ? event->parameters : std::vector<std::string> {}, std::move(counts));
}

void SlotBonusStamp::configureResultStop(int spin, SlotResultSet& result)
{
    SlotBonusFreespin::configureResultStop(spin, result);
    if (spin != 0)
        return;
    const int stop = result.getStopIndex();
    result.setReelStrips(stop, stampReels(*result.getReelStripSet(stop), m_reelCounts));
}

// Triggers always get a stamp, other symbols by chance; wilds only take the second one.
std::shared_ptr<ReelStripSet> SlotBonusStamp::stampReels(
    const ReelStripSet& strips, const std::vector<int>& reels) const
{
    const uint32_t first = inThousand(m_stampChance);
    const uint32_t second = inThousand(m_secondStampChance);
    const auto stamped = ReelStripSet::create();
    for (int reel = 0; reel < m_reelColumns; ++reel) {
        const auto& listed = strips.getStrip(reel);
        if (!listed)
            continue;
        const auto strip = listed->copy();
        const bool isStamped = reel < static_cast<int>(reels.size()) && reels[reel] > 0;
        for (int place = 0; isStamped && place < strip->size(); ++place) {
            const uint32_t drawn = randomBits() % kChances;
            const SymbolName symbol = strip->getSymbol(place);
            const bool isTrigger = symbol.startsWith('T');
            if (!isTrigger && drawn >= first)
                continue;
            if (usesSecondStamp() && (isTrigger || drawn < second))
                strip->changeSymbol(place, m_secondStamp);
            else if (!symbol.startsWith('W'))
                strip->changeSymbol(place, m_stampSymbol);
        }
        stamped->addStrip(reel, strip);
    }
    return stamped;
}

std::vector<int> SlotBonusStamp::findNudgeStops(const std::vector<int>& rows) const
{
    std::vector<int> stops = m_result->getEvalStops(m_triggerStopIndex);
    for (int reel = 0; reel < std::min(m_reelColumns, static_cast<int>(stops.size())); ++reel) {
        const auto& strip = m_result->getReelStripSet(m_triggerStopIndex)->getStrip(reel);
        if (strip && rows[reel] >= 0)
            stops[reel] = getNudgeStop(*strip, Symbols::kTrigger, stops[reel], m_reelRows) - 1;
    }
    return stops;
}

bool SlotBonusStamp::slotbonus_setup(bool entered)
{
    if (entered) {
        SlotBonusFreespin::slotbonus_setup(true);
        startStamping();
    }
    return stampEngine();
}

void SlotBonusStamp::startStamping()
{
    const SymbolName trigger = m_event ? m_event->symbol : SymbolName();
    StampPlan plan {.rows = getTriggerRows(m_reelCounts, m_triggerStopIndex, trigger),
        .stops = m_result->getStops(m_triggerStopIndex),
        .stamped = m_result->getReelStripSet(m_startStopIndex),
        .stamps = {m_stampSymbol},
        .trigger = trigger,
        .isLastAnimated = !m_config.initiateFromPick,
        .reelSpeed = m_stampReelSpeed,
        .firstNudgeSeconds = static_cast<float>(getStartingSpins()) * kSecondsPerSpin,
        .lastStampSeconds = m_finalStampDelay,
        .onStep = [this](StampStep step) { onStampStep(step); }};
    plan.targets = m_restStops = m_config.initiateFromPick ? plan.stops : findNudgeStops(plan.rows);
    if (usesSecondStamp())
        plan.stamps.push_back(m_secondStamp);
    if (usesSecondStamp())
        plan.lastStamp = m_secondStamp;
    else if (!m_config.initiateFromPick)
        plan.lastStamp = m_stampSymbol;
    const auto count = std::count_if(plan.rows.begin(), plan.rows.end(), [](int row) { return row >= 0; });
    plan.waitSeconds = static_cast<float>(count) * kSecondsPerReel;
    m_stamper.start(getReelGroup(), std::move(plan));
}

void SlotBonusStamp::onStampStep(StampStep step)
{
    switch (step) {
    case StampStep::Waits: return playDelayedSound();
    case StampStep::Spins: m_stampingSound = playBonusSound("S_Stamping", true); return;
    case StampStep::Stamped: playRandomSound(m_stampSounds); return playDelayedSound();
    case StampStep::Landed: return;
    case StampStep::LastStamped: return playRandomSound(m_stampSounds);
    case StampStep::Closed: playBonusSound("S_LastMoo", false); return;
    case StampStep::Done:
        PlatformLink::fadeOutSoundWithIndex(std::exchange(m_stampingSound, 0), 0.5f, false);
        return swapReels(*m_result->getReelStripSet(m_startStopIndex));
    }
}

// They come up where the triggering spin has left them.
void SlotBonusStamp::swapReels(const ReelStripSet& strips)
{
    SlotBonusFreespin::swapReels(strips);
    getReelGroup()->setReelsToStop(
        m_restStops.empty() ? m_result->getStops(m_triggerStopIndex) : std::exchange(m_restStops, {}));
    getReelGroup()->resetReels();
}

void SlotBonusStamp::playRandomMoo() { playRandomSound(m_mooSounds); }

void SlotBonusStamp::playDelayedSound()
{
    scene().callAfter(randomReal() / 2, [this] { playRandomMoo(); });
}
