#include "bonus/SlotBonusSuperSequence.h"

#include "rules/ReelStripSet.h"
#include "rules/SlotResultSet.h"
#include "slot/ReelGroupNode.h"
#include "slot/SlotBaseScene.h"

bool SlotBonusSuperSequence::loadSpecData()
{
    m_superSequence.load(*m_keys, "superXFS", chances());
    return SlotBonusFreespin::loadSpecData();
}

void SlotBonusSuperSequence::configureResultStop(int spin, SlotResultSet& result)
{
    configureStopTables(spin, result);
    const int stop = result.getStopIndex();
    result.setReelStrips(stop, getSuperSequencedStrips(result, stop));
}

std::shared_ptr<ReelStripSet> SlotBonusSuperSequence::getSuperSequencedStrips(SlotResultSet& result, int stop)
{
    const auto strips = m_config.getStripSet(m_random);
    const auto symbol = m_superSequence.drawSymbol(*m_random, SuperSequence::SingleSymbol::Taken);
    result.setSuperSymbol(stop, symbol.value_or(""));
    return m_superSequence.extend(*strips, m_config.reelColumns, symbol, columnSymbols(), *m_random);
}

std::string SlotBonusSuperSequence::burstSymbol() const { return m_result->getSuperSymbol(m_stopIndex); }

void SlotBonusSuperSequence::showSymbolBurst(const std::string& symbol)
{
    if (!symbol.empty())
        m_superSequence.showBurst(scene().getBackgroundNode(), symbol, m_config);
}

void SlotBonusSuperSequence::hideSymbolBurst() { SuperSequence::hideBurst(scene().getBackgroundNode()); }

bool SlotBonusSuperSequence::playFreespin_start(bool entered)
{
    if (entered)
        hideSymbolBurst();
    const bool goesOn = SlotBonusFreespin::playFreespin_start(entered);
    if (entered && !freeSpinDone())
        showSymbolBurst(burstSymbol());
    return goesOn;
}

bool SlotBonusSuperTwister::playFreespin_init(bool entered)
{
    getReelGroup()->startRockReels();
    return SlotBonusSuperSequence::playFreespin_init(entered);
}

bool SlotBonusSuperTwister::playFreespin_done(bool)
{
    getReelGroup()->stopRockReels(false);
    return false;
}
