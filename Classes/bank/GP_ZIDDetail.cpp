#include "bank/GP_ZIDDetail.h"

#include <utility>

#include "bank/ZIDManager.h"
#include "base/MapValue.h"
#include "base/NumberFormat.h"
#include "engine/Sprite.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "popups/GP_RUSure.h"
#include "rules/SlotConfigData.h"
#include "rules/SymbolSet.h"
#include "vip/VIPPopups.h"
#include "widgets/AssetFolder.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr int kMeterTag = GenericPanel::kCloseTag + 1;
constexpr int kFirstRequirementTag = kMeterTag + 1;
constexpr int kRequirements = 10;
constexpr int kResetTag = kFirstRequirementTag + kRequirements;
constexpr int kWagerTag = kResetTag + 1;
constexpr float kSymbolScale = 0.6f;
constexpr int kAboveAll = 201;
}

GP_ZIDDetail::GP_ZIDDetail(
    const std::string& folder, Vec2 position, std::string slot, std::shared_ptr<SymbolSet> symbols, int baseBet)
    : GenericPanel(folder, position)
    , m_slot(std::move(slot))
    , m_symbols(std::move(symbols))
    , m_baseBet(baseBet)
{
}

std::shared_ptr<GP_ZIDDetail> GP_ZIDDetail::create(
    const std::string& folder, Vec2 position, const std::string& slot, const SlotConfigData& config, int baseBet)
{
    return initialised(new GP_ZIDDetail(folder, position, slot, config.getSymbolSet(), baseBet));
}

bool GP_ZIDDetail::setupPanel()
{
    const bool isReady = GenericPanel::setupPanel();
    addAssetFolder("HUD");
    return isReady;
}

bool GP_ZIDDetail::configurePanel(const std::shared_ptr<Node>& layout)
{
    if (!GenericPanel::configurePanel(layout))
        return false;
    setLabelString(kMeterTag, priceString(ZIDManager::getInstance()->getZIDLiveData(m_slot).cents()), 0);
    showRequirements();
    showSymbols();
    return true;
}

void GP_ZIDDetail::showRequirements()
{
    const Glimmerosa settings = DataManager::getInstance()->getZIDData(m_slot);
    const int level = DataManager::getInstance()->getLevelForBet((settings.thresholdWager + m_baseBet - 1) / m_baseBet);
    const bool isOpen = level <= DataManager::getInstance()->getLevel();
    setLabelString(kWagerTag,
        "Find them all with bets from " + commaString(settings.thresholdWager, false)
            + (isOpen ? " to win the bank." : " (open at level " + std::to_string(level) + ")."),
        0);
    const auto& found = ZIDManager::getInstance()->getZIDLiveData(m_slot).symbolsFound;
    for (int i = 0; i < static_cast<int>(settings.symbolDescriptions.size()); ++i) {
        setLabelString(kFirstRequirementTag + i,
            std::to_string(settings.hitCountRequired) + " " + settings.symbolDescriptions[i], 0);
        const bool isFound = valueAt(found, i);
        show(deepGetChildByName(panelRoot(), "checkmark_" + std::to_string(i)), isFound);
        show(deepGetChildByName(panelRoot(), "graybar_" + std::to_string(i)), !isFound);
    }
}

void GP_ZIDDetail::showSymbols()
{
    const std::vector<std::string> names = DataManager::getInstance()->getZIDData(m_slot).symbols;
    for (size_t i = 0; i < names.size(); ++i) {
        const auto place = deepGetChildByName(panelRoot(), "symbol_node_" + std::to_string(i));
        const auto symbol = place && m_symbols ? m_symbols->getSymbolSprite(names[i]) : nullptr;
        if (!symbol)
            continue;
        symbol->setPosition({0, 0});
        symbol->setScale(kSymbolScale);
        place->addChild(symbol);
    }
}

bool GP_ZIDDetail::loadButtons(const std::shared_ptr<Node>& node)
{
    GenericPanel::loadButtons(node);
    return configureButton(kResetTag, findButton(node, "button_reset"));
}

bool GP_ZIDDetail::loadLabels(const std::shared_ptr<Node>& node)
{
    configureLabel(node, "label_vb", kMeterTag);
    configureLabel(node, "label_wager", kWagerTag);
    const size_t count = DataManager::getInstance()->getZIDData(m_slot).symbolDescriptions.size();
    for (int i = 0; i < kRequirements && i < static_cast<int>(count); ++i)
        configureLabel(node, "label_req_" + std::to_string(i), kFirstRequirementTag + i);
    return node != nullptr;
}

void GP_ZIDDetail::buttonListener(Widget& sender, WidgetEvent event)
{
    if (isClosing() || event != WidgetEvent::Ended || sender.tag() != kResetTag)
        return GenericPanel::buttonListener(sender, event);
    if (presentOn(parent(),
            GP_RUSure::create("HUD", position(), whileAlive([this](bool isSure) { resetSure(isSure); })), kAboveAll))
        getButton(kCloseTag)->setEnabled(false); // The question would stay alone.
}

void GP_ZIDDetail::resetSure(bool isSure)
{
    if (!isSure)
        return getButton(kCloseTag)->setEnabled(true);
    ZIDManager& banks = *ZIDManager::getInstance();
    if (!banks.isWon(m_slot)) { // A won one is about to be paid.
        banks.reset(m_slot);
        PlatformLink::analyticsUI("ZIDReset", "RUSure");
    }
    dismissPanel();
}
