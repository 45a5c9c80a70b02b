#include "popups/HUDVBBSymbol.h"

#include <utility>

#include "bank/ZIDManager.h"
#include "hud/HUDManager.h"
#include "hud/HUDTabID.h"
#include "player/DataManager.h"

namespace {
constexpr int kCountTag = HUDTabMain + 1;
constexpr int kMaxTag = HUDTabMain + 2;
}

HUDVBBSymbol::HUDVBBSymbol(int tabId, std::string slot, const std::string& description)
    : HUDNewsPopup(tabId, "HUDVBBSymbol", description)
    , m_slot(std::move(slot))
{
}

std::shared_ptr<HUDVBBSymbol> HUDVBBSymbol::create(int tabId, const std::string& slot, const std::string& description)
{
    return initialised(new HUDVBBSymbol(tabId, slot, description));
}

bool HUDVBBSymbol::configurePanel(const std::shared_ptr<Node>& layout)
{
    if (!HUDNewsPopup::configurePanel(layout))
        return false;
    setLabelString(kCountTag, std::to_string(ZIDManager::getInstance()->countSymbolsFound(m_slot)), 0);
    setLabelString(kMaxTag, std::to_string(DataManager::getInstance()->getZIDData(m_slot).symbols.size()), 0);
    return true;
}

bool HUDVBBSymbol::loadLabels(const std::shared_ptr<Node>& node)
{
    configureLabel(node, "label_count", kCountTag);
    configureLabel(node, "label_max", kMaxTag);
    return HUDNewsPopup::loadLabels(node);
}

std::shared_ptr<Node> HUDVBBSymbol::home() const
{
    return HUDManager::getInstance()->getTabData(HUDTabAchievements).button;
}
