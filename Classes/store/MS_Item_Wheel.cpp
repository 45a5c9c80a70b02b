#include "store/MS_Item_Wheel.h"

#include <algorithm>

#include "engine/Layout.h"
#include "engine/Log.h"
#include "engine/Sprite.h"
#include "engine/Text.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr int kInfoTag = 12301;
constexpr int kBackTag = 12302;
constexpr int kFirstBuyTag = 12303;
constexpr int kLastBuyTag = kFirstBuyTag + 10;
constexpr float kInfoFontSize = 28;

void setText(const std::shared_ptr<Node>& node, const char* name, const std::string& text)
{
    if (const auto label = deepGetChildByName<Text>(node, name))
        label->setText(text);
}
}

std::shared_ptr<MS_Item_Wheel> MS_Item_Wheel::create(const MS_Node& page, const std::string& rowKey)
{
    return initialised(new MS_Item_Wheel(page, rowKey));
}

bool MS_Item_Wheel::configurePanel(const std::shared_ptr<Node>& layout)
{
    if (!MS_Item::configurePanel(layout) || !showPicture())
        return false;
    loadInfo();
    if (!loadProduct())
        return false;
    showInfo(false);
    return true;
}

bool MS_Item_Wheel::loadButtons(const std::shared_ptr<Node>& node)
{
    configureButton(kInfoTag, findButton(node, "button_info"));
    return configureButton(kBackTag, findButton(node, "button_back"));
}

bool MS_Item_Wheel::showPicture()
{
    const auto place = deepGetChildByName(product(), "top_place_node");
    if (!place) {
        log(LogLevel::Error, "", "MS_Item_Wheel: missing top_place_node for %s", text(".productFile").c_str());
        return false;
    }
    const auto picture = Sprite::createWithFrameName(text(".topImage"));
    if (!picture) {
        log(LogLevel::Error, "", "MS_Item_Wheel: missing topImage: %s.topImage", key().c_str());
        return false;
    }
    picture->setAnchor({0, 0});
    place->addChild(picture);
    return true;
}

void MS_Item_Wheel::loadInfo()
{
    m_info = deepGetChildByName(product(), "info_background");
    if (!m_info)
        return log(LogLevel::Error, "", "MS_Item_Wheel::init unable to find info_background");
    const auto label = deepGetChildByName<Text>(m_info, "label_message");
    if (!label)
        return log(LogLevel::Error, "", "MS_Item_Wheel::init unable to find product info label: label_message");
    label->setFontSize(kInfoFontSize);
    label->setText(text(".productInfo"));
}

bool MS_Item_Wheel::loadProduct()
{
    m_column = deepGetChildByName(product(), "product_node");
    m_products = texts(".productIDs");
    const std::vector<std::string> prices = texts(".displayPrices");
    const std::vector<std::string> titles = texts(".descriptions");
    const size_t count = std::min({m_products.size(), prices.size(), titles.size()});
    if (!m_column || count < m_products.size())
        log(LogLevel::Error, "", "MS_Item_Wheel: %s lacks its column, prices or descriptions", key().c_str());
    if (!m_column)
        return false;
    m_products.resize(count);
    const std::string buttonFile = file(".buttonNode");
    const int offset = number(".buttonOffset");
    for (int i = 0; i < static_cast<int>(count); ++i) {
        const auto node = loadLayout(buttonFile);
        if (!node) {
            log(LogLevel::Error, "", "MS_Item_Wheel::loadProduct unable to load button: %s", buttonFile.c_str());
            return false;
        }
        node->setPosition({0, static_cast<float>(-i * offset)});
        setText(node, "text_price", prices[i]);
        setText(node, "text_title", titles[i]);
        LayoutPanel::configureButton(kFirstBuyTag + i, deepGetChildByName<Widget>(node, "button_long"));
        m_column->addChild(node);
    }
    m_column->setY(m_column->position().y + static_cast<float>((static_cast<int>(count) - 1) * offset) / 2);
    return true;
}

void MS_Item_Wheel::showInfo(bool isShown)
{
    show(m_column, !isShown);
    show(getButton(kInfoTag), !isShown);
    show(m_info, isShown);
    show(getButton(kBackTag), isShown);
}

void MS_Item_Wheel::buttonListener(Widget& sender, WidgetEvent event)
{
    if (event != WidgetEvent::Ended || !isStoreOpen())
        return;
    const int tag = sender.tag();
    if (tag == kInfoTag) {
        log("Info Button");
        playSound("sound_show");
        showInfo(true);
    } else if (tag == kBackTag) {
        log("Back button");
        playSound("sound_hide");
        showInfo(false);
    } else if (tag >= kFirstBuyTag && tag <= kLastBuyTag) {
        buy(m_products[tag - kFirstBuyTag]);
    } else {
        MS_Item::buttonListener(sender, event);
    }
}
