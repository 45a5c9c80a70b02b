// What features change on the reels themselves: bursting and copied wilds, triggers and nudges.
#include "slot/SlotBaseScene.h"

#include "engine/Log.h"
#include "engine/Particles.h"
#include "platform/PlatformLink.h"
#include "rules/PaytableSet.h"
#include "rules/SymbolSet.h"
#include "slot/ReelGroupNode.h"
#include "slot/ReelSymbol.h"

namespace {
constexpr int kCopyZ = 100; // Over mystery tiles.
constexpr float kCopySeconds = 0.4F; // From one copied wild to the next.
constexpr float kCopyFadeSeconds = 0.1F;

// The cells that a replicator changed. Of the first, where it stands, the result keeps the window's index.
std::vector<int> copiedCells(const SlotResultSet& result, int stop, int rows)
{
    std::vector<int> cells = result.getReplicatorValues(stop);
    if (!cells.empty())
        cells[0] = cells[0] / (rows + 2) * rows + cells[0] % (rows + 2) - 1;
    return cells;
}

SymbolNames replicatorSymbols(const SlotConfigData& config)
{
    SymbolNames names = config.getPaytableSet()->getKeyTriggers(config.replicateSymbol);
    names.insert(names.begin(), config.replicateSymbol);
    return names;
}
}

void SlotBaseScene::playFeatureSound(const std::string& file) const
{
    if (!file.empty())
        PlatformLink::playSoundFile(m_slotName, m_scenePath, "", file, "", 1, false);
}

// Bursting symbols.

void SlotBaseScene::swapToBursting(const SlotResultSet& result, int stop)
{
    for (const int position : result.getBurstingValues(stop))
        for (const auto& symbol : m_reelGroup->getVisibleSymbols(std::vector {position}))
            m_reelGroup->swapSymbol(position, symbol->getSymbol().text() + "_bursting");
}

void SlotBaseScene::showBurstingWilds(const SlotResultSet&, int, const SlotConfigData& spec)
{
    animateBurstingSymbols(spec);
}

void SlotBaseScene::animateBurstingSymbols(const SlotConfigData& spec)
{
    playFeatureSound(spec.burstTriggerSound);
    m_reelGroup->animateSymbols(spec.burstingSymbolSet);
}

void SlotBaseScene::endBurstingAnimation(const SlotResultSet&, int, const SlotConfigData& spec)
{
    SymbolNames names = spec.burstingSymbolSet;
    names.push_back(spec.burstingTo);
    m_reelGroup->clearAnimation(names);
}

void SlotBaseScene::revealBurstCells(const SlotResultSet& result, int stop, const SlotConfigData& spec)
{
    if (!checkBurstingSymbols(result, stop, spec) || spec.burstingTo.isEmpty())
        return;
    for (const int position : result.getBurstingValues(stop))
        m_reelGroup->swapSymbol(position, spec.burstingTo);
}

void SlotBaseScene::reloadBurstingSymbols(const SlotConfigData& spec)
{
    if (m_result)
        revealBurstCells(*m_result, m_stopIndex, spec);
}

// The replicator.

void SlotBaseScene::animateReplicator(const SlotResultSet&, int, const SlotConfigData& spec)
{
    playFeatureSound(spec.replicatorTriggerSound);
    m_reelGroup->animateSymbols(replicatorSymbols(m_config));
}

void SlotBaseScene::endReplicatorAnimation(const SlotResultSet&, int, const SlotConfigData&)
{
    m_reelGroup->clearAnimation(replicatorSymbols(m_config));
}

void SlotBaseScene::showReplicatedWilds(const SlotResultSet& result, int stop, const SlotConfigData& spec)
{
    if (result.getMysteryValues(stop).empty())
        showReplicatedWilds_Reel(result, stop, spec);
    else
        showReplicatedWilds_Sprite(result, stop, spec);
}

// Calls `show` for one cell after another.
void SlotBaseScene::copyWilds(const SlotResultSet& result, int stop, const SlotConfigData& spec,
    const std::function<void(int position, float delay)>& show)
{
    float delay = 0;
    for (const int position : copiedCells(result, stop, spec.reelRows)) {
        const auto burst
            = [this, &spec, position] { showReplicatorParticle(spec, m_reelGroup->getCellCenter(position)); };
        callAfter(delay, burst);
        show(position, delay);
        delay += kCopySeconds;
    }
    m_replicatorDelay = delay;
}

void SlotBaseScene::showReplicatedWilds_Sprite(const SlotResultSet& result, int stop, const SlotConfigData& spec)
{
    copyWilds(result, stop, spec, [&](int position, float delay) {
        const auto& tile = addCopiedTile(position, spec);
        for (const auto& part : tile.node->children()) {
            part->setOpacity(0);
            part->runAction(Action::sequence({Action::delay(delay), Action::fadeIn(kCopyFadeSeconds)}));
        }
    });
}

void SlotBaseScene::showReplicatedWilds_Reel(const SlotResultSet& result, int stop, const SlotConfigData& spec)
{
    copyWilds(result, stop, spec, [this](int position, float delay) {
        const auto swap = [this, position] { m_reelGroup->swapSymbol(position, Symbols::kWild); };
        if (delay == 0) // A frame later the replicator would flash up without its animation.
            return swap();
        callAfter(delay, swap);
    });
}

// At rest, where they were shown.
void SlotBaseScene::showReplicatedWilds_Minimal(const SlotResultSet& result, int stop, const SlotConfigData& spec)
{
    for (const int position : copiedCells(result, stop, spec.reelRows)) {
        if (result.getMysteryValues(stop).empty())
            m_reelGroup->swapSymbol(position, Symbols::kWild);
        else
            addCopiedTile(position, spec);
    }
}

const ReelTiles::Tile& SlotBaseScene::addCopiedTile(int position, const SlotConfigData& spec)
{
    return m_replicatorTiles.add(
        *m_reelGroup, position, spec.mysteryBackground, spec.getSymbolSet()->createSymbol(0, Symbols::kWild), kCopyZ);
}

void SlotBaseScene::showReplicatorParticle(const SlotConfigData& spec, Vec2 position)
{
    if (spec.replicateParticle.empty())
        return log(LogLevel::Warning, "", "showReplicatorParticle: Particle effect not found");
    playFeatureSound(spec.replicatorSymbolSound);
    const auto particles = Particles::create(spec.replicateParticle);
    if (!particles)
        return log("showReplicatorParticle: %s found in config but file not loaded", spec.replicateParticle.c_str());
    particles->setPosition(position);
    particles->removeWhenBurntOut();
    m_reelGroup->getReels().front()->parent()->addChild(particles, kCopyZ);
}

void SlotBaseScene::clearReplicatorSymbols(const SlotConfigData& spec)
{
    if (spec.wildReplicator)
        m_replicatorTiles.clear();
}

void SlotBaseScene::reloadReplicatedSymbols(const SlotConfigData& spec)
{
    if (spec.wildReplicator && m_replicatorTiles.isEmpty() && m_result)
        showReplicatedWilds_Minimal(*m_result, m_stopIndex, spec);
}

float SlotBaseScene::getReplicatorDelay() const { return m_replicatorDelay; }
void SlotBaseScene::setReplicatorDelay(float seconds) { m_replicatorDelay = seconds; }

// Triggers and nudges.

std::vector<Vec2> SlotBaseScene::getTriggerVectors() const
{
    std::vector<Vec2> points;
    if (!m_result)
        return points;
    for (const int position : getTriggerPositions(*m_result, m_stopIndex, m_config)) {
        const Vec2 cell = m_reelGroup->getReels().front()->parent()->toWorld(m_reelGroup->getCellCenter(position));
        points.push_back(cell - Vec2 {960, 540});
    }
    return points;
}

void SlotBaseScene::endTriggerAnimation() { m_reelGroup->clearAnimation({Symbols::kTrigger}); }

void SlotBaseScene::revertNudges()
{
    if (!m_result || m_result->getEvalStops(m_stopIndex) == m_result->getStops(m_stopIndex))
        return;
    log("Reverting Nudges");
    m_reelGroup->setReelsToStop(m_result->getStops(m_stopIndex));
}
