#include "prizes/GP_PrizeDetail.h"

#include <utility>

#include "base/NumberFormat.h"
#include "engine/Text.h"
#include "hud/HUDManager.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "prizes/GP_RedeemForm.h"
#include "prizes/GP_ShippingForm.h"
#include "prizes/PrizeOrder.h"
#include "store/HUDMultistorePanel.h"
#include "vip/VIPPopups.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr int kBellsTag = GenericPanel::kCloseTag + 1;
constexpr int kCoinsTag = kBellsTag + 1;
constexpr int kNotEnoughTag = kCoinsTag + 1;
constexpr int kRedeemTag = kNotEnoughTag + 1;
constexpr int kCheckboxTag = kRedeemTag + 1;
constexpr Vec2 kMiddle {960, 540};
constexpr float kFreeShare = 0.7F; // The rest counts as neutral coins.
constexpr float kNeutralShare = 0.3F;
}

GP_PrizeDetail::GP_PrizeDetail(
    const std::string& folder, Vec2 position, std::weak_ptr<HUDMultistorePanel> store, Prize prize)
    : GenericPanel(folder, position)
    , m_store(std::move(store))
    , m_prize(std::move(prize))
{
    enableMask(false);
}

std::shared_ptr<GP_PrizeDetail> GP_PrizeDetail::create(
    const std::string& folder, Vec2 position, const std::weak_ptr<HUDMultistorePanel>& store, const Prize& prize)
{
    return initialised(new GP_PrizeDetail(folder, position, store, prize));
}

bool GP_PrizeDetail::configurePanel(const std::shared_ptr<Node>& layout)
{
    if (!GenericPanel::configurePanel(layout))
        return false;
    setLabelString(kBellsTag, commaString(m_prize.cost, true), 0);
    if (paysCoins())
        setLabelString(kCoinsTag, commaString(m_prize.coins, false) + " Coins!", 0);
    m_checkMark = deepGetChildByName(panelRoot(), "checkbox_check");
    if (const auto warning = getLabel(kNotEnoughTag)) {
        warning->setVisible(DataManager::getInstance()->getBells() < m_prize.cost);
        if (warning->isVisible())
            genericPulseLoop(warning, 1.1F, 0.5F);
    }
    setCheckbox(false);
    return true;
}

bool GP_PrizeDetail::loadButtons(const std::shared_ptr<Node>& node)
{
    GenericPanel::loadButtons(node);
    configureButton(kRedeemTag, findButton(node, "button_redeem"));
    return configureButton(kCheckboxTag, findButton(node, "button_checkbox"));
}

bool GP_PrizeDetail::loadLabels(const std::shared_ptr<Node>& node)
{
    configureLabel(node, "label_bells", kBellsTag);
    if (paysCoins())
        configureLabel(node, "label_coins", kCoinsTag);
    configureLabel(node, "label_not_enough", kNotEnoughTag);
    return node != nullptr;
}

void GP_PrizeDetail::setCheckbox(bool isChecked)
{
    show(m_checkMark, isChecked);
    const auto button = getButton(kRedeemTag);
    if (!button)
        return;
    const bool canRedeem = isChecked && m_prize.canBeHad() && PrizeOrder::canPay(m_prize.cost);
    button->setEnabled(canRedeem);
    button->setBright(canRedeem);
}

void GP_PrizeDetail::buttonListener(Widget& sender, WidgetEvent event)
{
    const int tag = sender.tag();
    if (isClosing() || event != WidgetEvent::Ended || (tag != kCheckboxTag && tag != kRedeemTag))
        return GenericPanel::buttonListener(sender, event);
    if (tag == kCheckboxTag) {
        m_isConfirmed = !m_isConfirmed;
        return setCheckbox(m_isConfirmed);
    }
    if (!PrizeOrder::canPay(m_prize.cost)) // The bells have gone since the box was ticked.
        return setCheckbox(m_isConfirmed);
    redeem();
}

void GP_PrizeDetail::redeem()
{
    dismissPanel(); // First: it would take away the lock that the form lays.
    const auto layer = HUDManager::getInstance()->getModalLayer();
    if (m_prize.kind == "shipment")
        presentOn(layer, GP_ShippingForm::create("CoinStore", kMiddle, m_store, m_prize));
    else if (m_prize.kind == "redeem")
        presentOn(layer, GP_RedeemForm::create("CoinStore", kMiddle, m_store, m_prize));
    else if (paysCoins())
        redeemCoins();
}

void GP_PrizeDetail::redeemCoins() const
{
    DataManager& data = *DataManager::getInstance();
    const auto coins = static_cast<float>(m_prize.coins);
    data.spendBells(m_prize.cost, "Prize");
    data.addCredits(
        static_cast<int64_t>(coins * kFreeShare), 0, static_cast<int64_t>(coins * kNeutralShare), 0, "Prize", false);
    PlatformLink::logPlayerEvent(
        "Prize", "Spent " + std::to_string(m_prize.cost) + " bells for " + std::to_string(m_prize.coins) + " coins");
    HUDMultistorePanel::close(m_store);
}
