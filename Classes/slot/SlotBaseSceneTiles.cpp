// What features lay over the reels: mystery symbols, and the wilds that free spins hold.
#include "slot/SlotBaseScene.h"

#include "base/MapValue.h"
#include "engine/Files.h"
#include "engine/Layout.h"
#include "engine/Log.h"
#include "engine/Sprite.h"
#include "engine/Timeline.h"
#include "platform/PlatformLink.h"
#include "rules/SymbolSet.h"
#include "rules/Window.h"
#include "slot/ReelGroupNode.h"
#include "slot/ReelStripNode.h"
#include "slot/ReelSymbol.h"

namespace {
constexpr int kTileZ = 90; // Below the boxes of wins.
constexpr float kHoldSeconds = 0.5F;
constexpr float kFlySeconds = 0.5F;
constexpr float kBackgroundSeconds = 0.25F;
constexpr float kLargeScale = 3;
}

bool SlotBaseScene::checkMysterySymbols(const SlotResultSet& result, int stop, const SlotConfigData& spec)
{
    if (spec.mysteryMB <= 0 || result.getMysterySymbol(stop).isEmpty())
        return false;
    showMysterySymbols(result, stop, spec);
    return true;
}

// Large in the middle of the reels, then each flies to its cell.
void SlotBaseScene::showMysterySymbols(const SlotResultSet& result, int stop, const SlotConfigData& spec)
{
    const SoundData_t sound = valueAt(spec.sounds, "sound_mystery_symbol");
    if (!sound.main.empty())
        PlatformLink::playSoundFile(m_slotName, m_scenePath, sound, false);
    showMysterySymbols_Minimal(result, stop, spec);
    const auto later = [](float seconds, ActionPtr action) {
        return Action::sequence({Action::delay(seconds), std::move(action)});
    };
    for (const ReelTiles::Tile& tile : m_mysteryTiles.all()) {
        const Vec2 cell = tile.node->position();
        tile.node->setPosition(tile.node->parent()->toLocal(m_reelGroup->getCenterPos()));
        tile.node->setScale(kLargeScale);
        tile.node->runAction(later(kHoldSeconds, Action::moveTo(kFlySeconds, cell)));
        tile.node->runAction(later(kHoldSeconds, Action::scaleTo(kFlySeconds, 1)));
        if (!tile.background)
            continue;
        tile.background->setOpacity(0);
        tile.background->runAction(later(kHoldSeconds + kFlySeconds, Action::fadeIn(kBackgroundSeconds)));
    }
}

void SlotBaseScene::showMysterySymbols_Minimal(const SlotResultSet& result, int stop, const SlotConfigData& spec)
{
    m_mysteryTiles.clear();
    for (const int position : result.getMysteryValues(stop))
        m_mysteryTiles.add(*m_reelGroup, position, spec.mysteryBackground,
            spec.getSymbolSet()->createSymbol(0, result.getMysterySymbol(stop)), kTileZ);
}

void SlotBaseScene::hideMysterySymbols(const SlotConfigData& spec)
{
    if (spec.mysteryMB > 0)
        m_mysteryTiles.setVisible(false);
}

void SlotBaseScene::reloadMysterySymbols(const SlotConfigData& spec)
{
    if (spec.mysteryMB <= 0)
        return;
    m_mysteryTiles.setVisible(true);
    if (m_mysteryTiles.isEmpty() && m_result)
        showMysterySymbols_Minimal(*m_result, m_stopIndex, m_config);
}

void SlotBaseScene::clearMysterySymbols(const SlotConfigData& spec)
{
    if (spec.mysteryMB > 0)
        m_mysteryTiles.clear();
}

void SlotBaseScene::showMysteryReelsEffect(const SlotResultSet& result, int stop, const SlotConfigData& spec)
{
    if (!checkMysteryReels(result, stop, spec))
        return;
    const SoundData_t sound = valueAt(spec.sounds, "sound_mystery_reels");
    for (const auto& reel : m_reelGroup->getReels()) {
        if (!result.getMysteryReels(stop).contains(reel->getReelIndex()))
            continue;
        reel->addMysteryReelsEffect();
        if (!sound.main.empty())
            PlatformLink::playSoundFile(m_slotName, m_scenePath, sound, false);
    }
}

bool SlotBaseScene::swapMysteryReels(const SlotResultSet& result, int stop, const SlotConfigData& spec)
{
    if (!checkMysteryReels(result, stop, spec))
        return false;
    for (const auto& reel : m_reelGroup->getReels())
        reel->getReelStripNode()->setReelStripDelegate(valueAt(result.getMysteryReels(stop), reel->getReelIndex()));
    return true;
}

// A wild that is held already keeps its tile.
void SlotBaseScene::showStickyWilds(SlotResultSet& result, int stop, const SlotConfigData& spec)
{
    if (result.getStickyValues(stop).empty())
        return;
    const bool isAnimated = Files::exists(spec.stickyWildAnimation);
    if (!isAnimated)
        log("Adding sticky symbol instead");
    for (const int position : result.getStickyValues(stop)) {
        if (m_stickyTiles.covers(position))
            continue;
        std::shared_ptr<Node> face = isAnimated ? loadLayout(spec.stickyWildAnimation) : nullptr;
        if (!face)
            face = spec.getSymbolSet()->createSymbol(0, Symbols::kWild);
        auto& tile = m_stickyTiles.add(*m_reelGroup, position, spec.mysteryBackground, face, kTileZ);
        if (isAnimated)
            tile.animation = Timeline::create(spec.stickyWildAnimation);
        face->runAction(tile.animation);
        m_stuckEvals.push_back(windowIndex(position, spec.reelRows));
    }
    result.addStuckValues(stop, m_stuckEvals);
    playStickyWilds(spec);
}

void SlotBaseScene::playStickyWilds(const SlotConfigData&)
{
    for (const ReelTiles::Tile& tile : m_stickyTiles.all())
        if (tile.animation)
            tile.animation->play();
}

void SlotBaseScene::pauseStickyWilds(const SlotConfigData&)
{
    for (const ReelTiles::Tile& tile : m_stickyTiles.all())
        if (tile.animation)
            tile.animation->pauseAt(0);
}

void SlotBaseScene::clearStickyWilds(const SlotConfigData& spec)
{
    if (!spec.basicSticky)
        return;
    m_stickyTiles.clear();
    m_stuckEvals.clear();
}
