#include "store/MS_Item_Prize.h"

#include "base/NumberFormat.h"
#include "engine/Log.h"
#include "engine/Text.h"
#include "hud/HUDManager.h"
#include "player/DataManager.h"
#include "prizes/GP_PrizeDetail.h"
#include "vip/VIPPopups.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr int kInfoTag = 12301;
constexpr int kRedeemTag = 12302;
constexpr int kItemTag = 12303;
constexpr int kBellsTag = 12304;
constexpr int kCoinsTag = 12305;
constexpr float kTapSeconds = 1;
constexpr float kTitleMargin = 16;
constexpr Vec2 kDetailPlace {960, 500};
}

MS_Item_Prize::MS_Item_Prize(const MS_Node& page, const std::string& rowKey, const std::string& entry)
    : MS_Item("MS_Item_Prize", page, rowKey)
    , m_prize {.id = entry,
          .kind = text(".kind"),
          .name = text(".prizeName"),
          .detailFile = file(".detailNode"),
          .shippingEmail = text(".shippingEmail"),
          .cost = number(".prizeCost"),
          .coins = number(".coins")}
{
    m_tapTimer.mark();
}

std::shared_ptr<MS_Item_Prize> MS_Item_Prize::create(
    const MS_Node& page, const std::string& rowKey, const std::string& entry)
{
    return initialised(new MS_Item_Prize(page, rowKey, entry));
}

bool MS_Item_Prize::configurePanel(const std::shared_ptr<Node>& layout)
{
    if (!MS_Item::configurePanel(layout))
        return false;
    if (!m_prize.canBeHad())
        log(LogLevel::Error, "", "MS_Item: Invalid prizeCost or coins of %s: %d, %lld", key().c_str(), m_prize.cost,
            static_cast<long long>(m_prize.coins));
    loadProduct();
    if (m_prize.kind != "coins")
        fitTitle();
    return true;
}

bool MS_Item_Prize::loadButtons(const std::shared_ptr<Node>& node)
{
    configureButton(kInfoTag, findButton(node, "button_info"));
    configureButton(kRedeemTag, findButton(node, "button_redeem"));
    return configureButton(kItemTag, findButton(node, "button_item"));
}

bool MS_Item_Prize::loadLabels(const std::shared_ptr<Node>& node)
{
    configureLabel(node, "label_bells", kBellsTag);
    if (m_prize.kind == "coins")
        configureLabel(node, "label_coins", kCoinsTag);
    return true;
}

void MS_Item_Prize::loadProduct()
{
    setLabelString(kBellsTag, commaString(m_prize.cost, true), 0);
    setLabelString(kCoinsTag, commaString(m_prize.coins, false), 0);
    const bool canRedeem = m_prize.canBeHad() && DataManager::getInstance()->getBells() >= m_prize.cost;
    if (const auto button = getButton(kRedeemTag)) {
        button->setEnabled(canRedeem);
        button->setBright(canRedeem);
    }
}

void MS_Item_Prize::fitTitle()
{
    if (!itemPanel())
        return log(LogLevel::Error, "", "MS_Item: item_panel not found");
    if (const auto title = deepGetChildByName<Text>(product(), "Title"))
        resizeLabel(*title, itemPanel()->contentSize().width - kTitleMargin);
}

void MS_Item_Prize::buttonListener(Widget& sender, WidgetEvent event)
{
    trackScrolling(event);
    if (sender.tag() < kInfoTag || sender.tag() > kItemTag)
        return MS_Item::buttonListener(sender, event);
    if (event != WidgetEvent::Ended || !isStoreOpen() || hasScrolled() || !m_tapTimer.waitFor(kTapSeconds))
        return;
    m_tapTimer.mark();
    log("Redeem/Info Button");
    playSound("sound_show");
    showProduct();
}

void MS_Item_Prize::showProduct() const
{
    presentOn(HUDManager::getInstance()->getModalLayer(),
        GP_PrizeDetail::create("CoinStore", kDetailPlace, store(), m_prize));
}
