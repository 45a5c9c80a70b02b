#include "engine/Panel.h"

#include "engine/Renderer.h"

std::shared_ptr<Panel> Panel::create(Size size)
{
    const auto panel = initialised(new Panel);
    panel->setContentSize(size);
    return panel;
}

Panel::Panel()
    : Widget(false)
{
}

void Panel::drawTree(Renderer& renderer, const Affine& parentToWorld, Color4 parentTint)
{
    if (!m_isClipping || !isVisible())
        return Widget::drawTree(renderer, parentToWorld, parentTint);
    renderer.clipToRect({{0, 0}, contentSize()}, parentToWorld * toParent());
    Widget::drawTree(renderer, parentToWorld, parentTint);
    renderer.popClip();
}

void Panel::draw(Renderer& renderer, const Affine& toWorld, Color4 tint)
{
    renderer.fillRect({{0, 0}, contentSize()}, toWorld, m_fill.times(tint));
}

bool Panel::clipsAway(Vec2 point) const { return m_isClipping && !Rect {{0, 0}, contentSize()}.contains(point); }
