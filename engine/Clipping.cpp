#include "engine/Clipping.h"

#include "engine/Renderer.h"

std::shared_ptr<ClipRect> ClipRect::create(Rect region) { return initialised(new ClipRect(region)); }

void ClipRect::drawTree(Renderer& renderer, const Affine& parentToWorld, Color4 parentTint)
{
    if (!isVisible())
        return;
    renderer.clipToRect(m_region, parentToWorld * toParent());
    Node::drawTree(renderer, parentToWorld, parentTint);
    renderer.popClip();
}

std::shared_ptr<ClipStencil> ClipStencil::create(std::shared_ptr<Node> stencil)
{
    return initialised(new ClipStencil(std::move(stencil)));
}

void ClipStencil::drawTree(Renderer& renderer, const Affine& parentToWorld, Color4 parentTint)
{
    if (!isVisible() || !m_stencil)
        return;
    const Affine toWorld = parentToWorld * toParent();
    if (const auto* rect = dynamic_cast<FillRect*>(m_stencil.get())) {
        renderer.clipToRect(rect->area(), toWorld * rect->toParent());
    } else {
        renderer.beginClip();
        m_stencil->drawTree(renderer, toWorld, {}); // Solid, however faded this node is.
        renderer.useClip();
    }
    Node::drawTree(renderer, parentToWorld, parentTint);
    renderer.popClip();
}

bool ClipStencil::clipsAway(Vec2 point) const
{
    if (!m_stencil)
        return true;
    const Vec2 inStencil = m_stencil->toParent().inverted().apply(point);
    const auto* rect = dynamic_cast<const FillRect*>(m_stencil.get());
    return !(rect ? rect->area() : Rect {{0, 0}, m_stencil->contentSize()}).contains(inStencil);
}

std::shared_ptr<FillRect> FillRect::create(Vec2 corner, Vec2 opposite, Color4 fill)
{
    const Rect area = Rect {corner, {}}.united({opposite, {}});
    const auto rect = initialised(new FillRect(area.origin));
    rect->setContentSize(area.size);
    rect->setColor(fill.rgb());
    rect->setOpacity(fill.a);
    return rect;
}

void FillRect::draw(Renderer& renderer, const Affine& toWorld, Color4 tint)
{
    renderer.fillRect(area(), toWorld, tint);
}
