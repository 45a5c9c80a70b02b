#include "slot/SlotSuperSequencesScene.h"

#include "rules/SpecKeys.h"
#include "slot/ReelGroupNode.h"

bool SlotSuperSequencesScene::loadSpecData(const std::string& prefix)
{
    const SpecKeys keys(*m_spec, prefix);
    m_superSequence.load(keys, "superXB");
    return SlotBaseScene::loadSpecData(prefix) && m_config.isFaultless(keys);
}

std::shared_ptr<SlotResultSet> SlotSuperSequencesScene::evaluatePlay(uint32_t seed, const SlotConfigData& spec)
{
    preparePlay();
    m_playRNG.seed(seed);
    const auto strips = getSuperSequencedStrips(m_playRNG, spec);
    auto result
        = std::make_shared<SlotResultSet>(strips, spec.getPaylineSet(), spec.getPaytableSet(), spec.getSymbolSet());
    evaluateSpin(*result, 0, spec);
    return result;
}

// The burst tells the symbol while the reels still turn.
std::shared_ptr<ReelStripSet> SlotSuperSequencesScene::getSuperSequencedStrips(
    SeededRNG& random, const SlotConfigData& spec)
{
    const auto strips = spec.getStripSet(&random);
    const auto symbol = m_superSequence.drawSymbol(random, SuperSequence::SingleSymbol::Drawn);
    if (symbol)
        showSymbolBurst(*symbol);
    return m_superSequence.extend(*strips, spec.reelColumns, symbol, spec.columnSymbols, random);
}

void SlotSuperSequencesScene::showSymbolBurst(const std::string& symbol)
{
    m_superSequence.showBurst(m_backgroundNode, symbol, m_config);
}

void SlotSuperSequencesScene::hideSymbolBurst() { SuperSequence::hideBurst(m_backgroundNode); }

bool SlotSuperSequencesScene::state_idle(bool entered)
{
    if (entered)
        hideSymbolBurst();
    return SlotBaseScene::state_idle(entered);
}
