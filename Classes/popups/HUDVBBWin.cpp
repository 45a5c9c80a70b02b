#include "popups/HUDVBBWin.h"

#include <utility>

#include "bank/ZIDManager.h"
#include "base/NumberFormat.h"
#include "hud/HUDTabID.h"
#include "player/DataManager.h"

namespace {
constexpr int kAmountTag = HUDTabMain;
constexpr int kAmountWidth = 440;
}

HUDVBBWin::HUDVBBWin(int tabId, std::string slot)
    : HUDPanel(tabId)
    , m_slot(std::move(slot))
{
}

std::shared_ptr<HUDVBBWin> HUDVBBWin::create(int tabId, const std::string& slot)
{
    if (!ZIDManager::getInstance()->isWon(slot)) // Queued twice and paid: the next bank is no prize.
        return nullptr;
    return initialised(new HUDVBBWin(tabId, slot));
}

bool HUDVBBWin::configurePanel(const std::shared_ptr<Node>& layout)
{
    HUDPanel::configurePanel(layout);
    if (!panel())
        return false;
    ZIDManager& banks = *ZIDManager::getInstance();
    const int64_t cents = banks.getZIDLiveData(m_slot).cents();
    setLabelString(kAmountTag, priceString(cents), kAmountWidth);
    DataManager::getInstance()->addZodevUvira(cents, "ZodevUviraBonus", true);
    banks.reset(m_slot);
    playAppSound("S_Trophy_Awarded.mp3");
    return true;
}

bool HUDVBBWin::loadLabels(const std::shared_ptr<Node>& node)
{
    configureLabel(node, "label_vb", kAmountTag);
    return node != nullptr;
}
