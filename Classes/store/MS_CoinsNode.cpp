#include "store/MS_CoinsNode.h"

#include "base/ConfigManager.h"
#include "base/MapValue.h"
#include "base/NumberFormat.h"
#include "engine/Log.h"
#include "engine/Sprite.h"
#include "engine/Text.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr int kCoinsTag = 17500; // Each plus the bar's number.
constexpr int kTotalTag = 17510;
constexpr int kPercentTag = 17520;
constexpr int kPriceTag = 17530;
constexpr int kVIPTag = 17540;
constexpr int kBellsTag = 17550;
constexpr int kBuyTag = 17560;
constexpr int kMostBars = 10;
constexpr int kBuyIceBreakerTag = 17570;
constexpr int kIceBreakerCoinsTag = 17571;
constexpr int kIceBreakerPriceTag = 17572;

constexpr int kLastPulsing = 5; // Position of the last pack whose extra pulses.
constexpr float kPulseSeconds = 0.5F;
constexpr float kPeriodSeconds = 4;
constexpr float kStaggerSeconds = 0.1F;

// In single precision: the store has always rounded this way.
int bonusPercent(int64_t coins, int baseCoins)
{
    return static_cast<int>(static_cast<float>(coins) / static_cast<float>(baseCoins) * 100.0F + 0.5F - 100.0F);
}
}

std::shared_ptr<MS_CoinsNode> MS_CoinsNode::create(const StorePage& page)
{
    return initialised(new MS_CoinsNode(page));
}

bool MS_CoinsNode::configureScene()
{
    if (!MS_ContentNode::configureScene())
        return false;
    m_iceBreaker = deepGetChildByName(scene(), "node_icebreaker");
    const std::string column = "column_" + DataManager::getInstance()->getPlayerVIPTier();
    for (const auto& node : deepSearch(scene(), "column_"))
        node->setVisible(node->name() == column);
    return true;
}

bool MS_CoinsNode::loadButtons(const std::shared_ptr<Node>&)
{
    int position = -1;
    for (const std::string& entry : texts(".products")) {
        ++position;
        const std::string entryKey = key() + "." + entry;
        const std::string kind = config().getString(entryKey + ".kind");
        const std::string product = config().getString(entryKey + ".productID");
        if (kind == "coinPack") {
            const int index = config().getInt(entryKey + ".coinIndex");
            const std::string bar = std::to_string(index);
            if (!configureBuyButton(kBuyTag + index, "button_bar_" + bar, product))
                return false;
            loadExtras(entryKey + ".extras", position);
            addHighlighter(bar);
        } else if (kind == "iceBreaker") {
            if (!configureBuyButton(kBuyIceBreakerTag, "button_bar_ice", product))
                return false;
            addHighlighter("icebreaker");
        }
    }
    return true;
}

bool MS_CoinsNode::configureBuyButton(int tag, const std::string& name, const std::string& productId)
{
    const auto button = deepGetChildByName<Widget>(scene(), name);
    if (!button) {
        log(LogLevel::Error, "", "configureBuyButton: Error: missing button: %s", name.c_str());
        return false;
    }
    m_products[tag] = productId;
    return configureButton(tag, button);
}

void MS_CoinsNode::addHighlighter(const std::string& bar)
{
    m_highlighters.push_back(
        std::make_unique<SpriteHighlighter>(scene(), "bar_" + bar, "bar_" + bar + "_b", "bar_mask_" + bar));
}

bool MS_CoinsNode::loadExtras(const std::string& extrasKey, int position)
{
    int place = 0;
    for (const std::string& extra : config().getKeys(extrasKey)) {
        const std::string imageKey = extrasKey + "." + extra + ".productImage";
        const std::string image = config().getString(imageKey);
        if (image.empty()) {
            log(LogLevel::Error, "", "MS_CoinsNode::loadExtras: unable to find extra image key: %s", imageKey.c_str());
            return false;
        }
        const auto picture = Sprite::createWithFrameName(image);
        if (!picture) {
            log(LogLevel::Error, "", "MS_CoinsNode::loadExtras: unable to find extra image: %s", image.c_str());
            return false;
        }
        const std::string name = "bonus_icon_node_" + std::to_string(position) + "_" + std::to_string(place++);
        const auto holder = deepGetChildByName(scene(), name);
        if (!holder) {
            log(LogLevel::Error, "", "MS_CoinsNode::loadExtras: unable to find bonusNode: %s", name.c_str());
            return false;
        }
        holder->addChild(picture);
    }
    return true;
}

bool MS_CoinsNode::loadLabels(const std::shared_ptr<Node>& node)
{
    if (!MS_ContentNode::loadLabels(node))
        return false;
    for (const std::string& entry : texts(".products")) {
        const std::string kind = config().getString(key() + "." + entry + ".kind");
        if (kind == "coinPack")
            labelPack(entry);
        else if (kind == "iceBreaker")
            labelIceBreaker(entry);
    }
    return true;
}

void MS_CoinsNode::labelPack(const std::string& entry)
{
    const DataManager& data = *DataManager::getInstance();
    const std::string entryKey = key() + "." + entry;
    const int bar = config().getInt(entryKey + ".coinIndex");
    const int baseCoins = config().getInt(entryKey + ".baseCoins");
    const int64_t coins = data.getProductCoins(bar);
    if (baseCoins <= 0)
        log(LogLevel::Error, "", "MS_CoinsNode: %s has no base coins", entryKey.c_str());
    const int percent = baseCoins > 0 ? bonusPercent(coins, baseCoins) : 0;
    log("----Coin Store---- baseCoins: %d, coinIndex %d, finalCoins: %lld, bonusPercent: %ld", baseCoins, bar,
        static_cast<long long>(coins), static_cast<long>(percent));

    const auto show = [&](const char* name, int tag, const std::string& text) {
        configureLabel(scene(), name + std::to_string(bar), tag + bar);
        setLabelString(tag + bar, text, 0);
    };
    show("label_bar_coins_", kCoinsTag, tightCommaString(baseCoins, true));
    show("label_bar_total_", kTotalTag, commaString(coins, false));
    show("label_percent_", kPercentTag, commaString(percent, false) + "%");
    show("label_price_", kPriceTag, config().getString(entryKey + ".displayPrice"));
    show("label_vip_", kVIPTag, "+" + commaString(data.getVIPPointsAwardedForPurchase(entry), false) + "\nVIP!");
    show("label_bells_", kBellsTag, commaString(data.getProductBells(data.getProductIndex(entry)), false));
    if (const auto label = getLabel(kVIPTag + bar))
        label->setColor({255, 226, 74});
    const auto showIf = [&](bool isShown, std::initializer_list<const char*> names) {
        for (const char* name : names)
            if (const auto part = deepGetChildByName(scene(), name + std::to_string(bar)))
                part->setVisible(isShown);
    };
    showIf(percent != 0, {"label_bar_coins_", "ribbon_", "label_percent_"});
    if (data.getVIPLevel() > 0)
        return;
    showIf(false, {"bell_", "label_bells_", "label_vip_"}); // Only members get them. The price takes their place, too.
    const auto row = deepGetChildByName(scene(), "bar_" + std::to_string(bar));
    for (const char* name : {"button_bar_", "label_price_"})
        if (const auto part = deepGetChildByName(scene(), name + std::to_string(bar)); row && part)
            part->setPosition({row->contentSize().width / 2, part->position().y});
}

void MS_CoinsNode::labelIceBreaker(const std::string& entry)
{
    configureLabel(scene(), "label_bar_total_ice", kIceBreakerCoinsTag);
    configureLabel(scene(), "label_price_ice", kIceBreakerPriceTag);
    setLabelString(kIceBreakerCoinsTag, commaString(PlatformLink::getIceBreakerCoins(), false), 0);
    setLabelString(kIceBreakerPriceTag, config().getString(key() + "." + entry + ".displayPrice"), 0);
}

void MS_CoinsNode::buttonListener(Widget& sender, WidgetEvent event)
{
    const int tag = sender.tag();
    const bool isPack = tag >= kBuyTag && tag < kBuyTag + kMostBars;
    if (!isPack && tag != kBuyIceBreakerTag)
        return MS_ContentNode::buttonListener(sender, event);
    if (event != WidgetEvent::Ended || !isStoreOpen())
        return;
    log("Store button pressed: %s", isPack ? std::to_string(tag - kBuyTag).c_str() : "IceBreaker");
    buy(valueAt(m_products, tag));
}

void MS_CoinsNode::startScene()
{
    if (m_iceBreaker)
        m_iceBreaker->setVisible(PlatformLink::iceBreakerActive());
    for (const auto& highlighter : m_highlighters)
        highlighter->startHighlight();
    pulseExtraItems();
}

void MS_CoinsNode::stopScene()
{
    for (const auto& highlighter : m_highlighters)
        highlighter->stopHighlight();
    stopPulsingExtraItems();
}

std::shared_ptr<Node> MS_CoinsNode::firstExtra(int position) const
{
    return deepGetChildByName(scene(), "bonus_icon_node_" + std::to_string(position) + "_0");
}

void MS_CoinsNode::pulseExtraItems()
{
    for (int position = kLastPulsing; position >= 0; --position) {
        const auto picture = firstExtra(position);
        if (!picture)
            continue;
        pulseExtraAfter(picture, kPulseSeconds, kPeriodSeconds, m_firstPulseDelay);
        m_firstPulseDelay += kPulseSeconds + kStaggerSeconds;
    }
}

void MS_CoinsNode::stopPulsingExtraItems()
{
    for (int position = kLastPulsing; position >= 0; --position)
        if (const auto picture = firstExtra(position))
            picture->stopAllActions();
}

void MS_CoinsNode::pulseExtraAfter(
    const std::shared_ptr<Node>& picture, float pulseSeconds, float periodSeconds, float delaySeconds)
{
    callAfter(delaySeconds,
        [this, picture, pulseSeconds, periodSeconds] { pulseExtra(picture, pulseSeconds, periodSeconds); });
}

void MS_CoinsNode::pulseExtra(const std::shared_ptr<Node>& picture, float pulseSeconds, float periodSeconds)
{
    genericPulse(picture, 1.2F, pulseSeconds, 1);
    pulseExtraAfter(picture, pulseSeconds, periodSeconds, periodSeconds);
}
