#include "store/MS_Item.h"

#include <utility>

#include "engine/Log.h"
#include "store/HUDMultistorePanel.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr float kDragDistance = 10;
}

MS_Item::MS_Item(std::string kind, const MS_Node& page, std::string rowKey)
    : MS_Node(std::move(kind), page, std::move(rowKey))
{
}

bool MS_Item::init() { return MS_Node::init() && loadLayoutFile(file(".productFile"), Binding::Required); }

bool MS_Item::configurePanel(const std::shared_ptr<Node>& layout)
{
    m_product = layout;
    m_itemPanel = deepGetChildByName(layout, "item_panel");
    return loadButtons(layout) && loadLabels(layout);
}

std::shared_ptr<Widget> MS_Item::findButton(const std::shared_ptr<Node>& node, const std::string& name) const
{
    auto button = deepGetChildByName<Widget>(node, name);
    if (!button)
        log(LogLevel::Error, "", "MS_Item: unable to find button: %s", name.c_str());
    return button;
}

void MS_Item::buttonListener(Widget& sender, WidgetEvent event)
{
    if (event == WidgetEvent::Ended)
        log(LogLevel::Error, "", "ERROR: unknown Button.  Tag: %d", sender.tag());
}

void MS_Item::trackScrolling(WidgetEvent event)
{
    if (event == WidgetEvent::Began)
        m_touchStart = scrollPosition();
}

bool MS_Item::hasScrolled() const { return scrollPosition().distance(m_touchStart) > kDragDistance; }

Vec2 MS_Item::scrollPosition() const
{
    const auto panel = store().lock();
    return panel ? panel->getScrollPos() : Vec2 {};
}
