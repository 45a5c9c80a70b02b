#include "slot/ReelNode.h"

#include "base/MapValue.h"
#include "engine/Clipping.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/Particles.h"
#include "engine/Sprite.h"
#include "engine/Text.h"
#include "rules/PaytableSet.h"
#include "rules/SlotConfigData.h"
#include "rules/SlotResultSet.h"
#include "rules/Window.h"
#include "slot/ReelGroupNode.h"
#include "slot/ReelSymbol.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr size_t kMostRows = 9;
constexpr int kDimZ = 99;
constexpr int kBoxZ = 100;
constexpr int kAmountZ = 101;
constexpr int kEffectZ = 100;
constexpr float kAmountSize = 90;
constexpr float kBurnOutSeconds = 3;
constexpr float kFadeSeconds = 0.3F;
constexpr float kDimSeconds = 1.5F;
}

void ReelNode::setPaylineBox(const std::string& file)
{
    if (!Files::exists(file))
        return log(LogLevel::Error, "", "setPaylineBox: unable to find paylineBoxFile: %s", file.c_str());
    m_paylineBoxes.clear();
    for (size_t row = 0; row < kMostRows; ++row) {
        const auto box = Sprite::create(file);
        if (!box)
            return;
        box->setName("paylineBox");
        box->setAnchor({0, 0});
        box->setCascading(false); // The amount keeps its colour when the box changes its own.
        m_paylineBoxes.push_back(box);
    }
}

void ReelNode::showPaylineBox(int row, int64_t amount, PaylineBoxStyle style)
{
    if (row < 0 || row >= static_cast<int>(m_paylineBoxes.size()) || m_paylineBoxes[row]->parent())
        return;
    const auto symbol = getActiveSymbolAtRow(row);
    if (!symbol)
        return;
    const auto group = getReelGroup();
    const auto& box = m_paylineBoxes[row];
    const Size cell {contentSize().width, static_cast<float>(getSymbolHeight())};
    box->setPosition(getCellCenter(row) - Vec2 {cell.width / 2, cell.height / 2});
    box->setColor(kWhite);
    if (amount > 0) {
        const auto label = group->createWinLabel(amount, kAmountSize);
        const float middle = group->placeInWindow(getCellCenter(row).x, label->contentSize().width);
        label->setName("winLabel");
        label->setPosition({middle - box->position().x, cell.height / 2 - 16});
        box->addChild(label, 2);
    }
    if (const auto marker = createWildMarker(row, symbol->getSymbol())) {
        marker->setPosition({cell.width / 2, cell.height / 2});
        box->addChild(marker, 1);
    }
    parent()->addChild(box, amount > 0 ? kAmountZ : kBoxZ);
    if (style.isHueCycling)
        hueCycle(box, 1);
    if (style.isAnimated && !symbol->isAnimating() && symbol->getSymbol() != group->getSlotConfigData().replicateSymbol)
        animateSymbol(symbol);
}

std::shared_ptr<Sprite> ReelNode::createWildMarker(int row, SymbolName symbol) const
{
    const auto group = getReelGroup();
    const SlotResultSet* results = group->getResults();
    if (!results || !group->isCycling()) // Pay lines are also shown while the reels turn.
        return nullptr;
    const SlotConfigData& config = group->getSlotConfigData();
    const int stop = group->getShownStop();
    const SymbolNames& doubling = results->getWild2xValues(stop);
    const bool isDoubling = !doubling.empty() && doubling.front() == symbol.base(); // Whatever it is elsewhere.
    const SymbolNames& paid = results->getEvalSymbols(stop); // A feature may have turned it wild.
    const size_t cell = windowIndex(m_index, row, results->getReelRows(stop));
    if (!isDoubling && !group->getPaytable()->isWild(cell < paid.size() ? paid[cell] : symbol))
        return nullptr;
    const std::string& file = isDoubling ? config.wild2xMarker : config.wildMarker;
    return file.empty() ? nullptr : Sprite::create(file);
}

void ReelNode::hidePaylineBox()
{
    for (const auto& box : m_paylineBoxes) {
        box->removeAllChildren();
        box->removeFromParent();
    }
}

void ReelNode::addHyperSpinEffect()
{
    addEffect("HyperSpin_" + name(), valueAt(getReelGroup()->getSlotConfigData().hyperSpinEffectByReel, m_index),
        "hyperspin");
}
void ReelNode::stopHyperSpinEffect() { stopEffect("HyperSpin_" + name(), ""); }
void ReelNode::removeHyperSpinEffect() { removeEffect("HyperSpin_" + name()); }

void ReelNode::addMysteryReelsEffect()
{
    addEffect("MysteryReels_" + name(), getReelGroup()->getSlotConfigData().mysteryReelsEffect, "Mystery Reels");
}
void ReelNode::stopMysteryReelsEffect() { stopEffect("MysteryReels_" + name(), "panel"); }
void ReelNode::removeMysteryReelsEffect() { removeEffect("MysteryReels_" + name()); }

void ReelNode::addEffect(const std::string& name, const std::string& file, const char* kind)
{
    if (file.empty())
        return;
    removeEffect(name);
    const auto effect = Files::exists(file) ? loadAnimatedLayout(file) : nullptr;
    if (!effect)
        return log(LogLevel::Warning, "", "Warning: missing %s effect: %s", kind, file.c_str());
    effect->setName(name);
    effect->setPosition(toParent().apply({}));
    parent()->addChild(effect, kEffectZ);
}

// What has been emitted burns out by itself, all else must not hide the symbols.
void ReelNode::stopEffect(const std::string& name, const std::string& panel)
{
    const auto effect = parent()->getChildByName(name);
    if (!effect)
        return;
    effect->stopAllActions();
    effect->runAction(Action::sequence({Action::delay(kBurnOutSeconds), Action::removeSelf()}));
    const auto holder = panel.empty() ? effect : effect->getChildByName(panel);
    if (!holder)
        return;
    for (const auto& child : holder->children())
        if (const auto particles = std::dynamic_pointer_cast<Particles>(child))
            particles->stop();
        else
            child->runAction(Action::fadeOut(kFadeSeconds));
}

void ReelNode::removeEffect(const std::string& name)
{
    if (const auto effect = parent()->getChildByName(name))
        effect->removeFromParent();
}

void ReelNode::dimReel(uint8_t opacity)
{
    unDimReel();
    const Vec2 corner = toParent().apply({});
    const auto mask = FillRect::create(corner, corner + Vec2 {contentSize().width, contentSize().height}, {0, 0, 0, 0});
    mask->setName("dimMask" + std::to_string(m_index));
    mask->runAction(Action::fadeTo(kDimSeconds, opacity));
    parent()->addChild(mask, kDimZ);
}

void ReelNode::unDimReel()
{
    const auto mask = parent()->getChildByName("dimMask" + std::to_string(m_index));
    if (!mask)
        return;
    mask->setName(""); // The next mask may come while this one fades.
    mask->stopAllActions();
    mask->runAction(Action::sequence({Action::fadeOut(kDimSeconds), Action::removeSelf()}));
}
