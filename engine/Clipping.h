#pragma once

#include "engine/Node.h"

// Shows its children only inside a rectangle of its own space.
class ClipRect : public Node {
public:
    static std::shared_ptr<ClipRect> create(Rect region);

    Rect region() const { return m_region; }
    void setRegion(Rect region) { m_region = region; }
    void drawTree(Renderer& renderer, const Affine& parentToWorld, Color4 parentTint) override;

protected:
    explicit ClipRect(Rect region)
        : m_region(region)
    {
    }
    bool clipsAway(Vec2 point) const override { return !m_region.contains(point); }

private:
    Rect m_region;
};

// Shows its children only where the stencil node, a sprite or a FillRect, has any opacity.
class ClipStencil : public Node {
public:
    static std::shared_ptr<ClipStencil> create(std::shared_ptr<Node> stencil);

    const std::shared_ptr<Node>& stencil() const { return m_stencil; }
    void setStencil(std::shared_ptr<Node> stencil) { m_stencil = std::move(stencil); }
    void drawTree(Renderer& renderer, const Affine& parentToWorld, Color4 parentTint) override;

protected:
    explicit ClipStencil(std::shared_ptr<Node> stencil)
        : m_stencil(std::move(stencil))
    {
    }
    bool clipsAway(Vec2 point) const override;

private:
    std::shared_ptr<Node> m_stencil; // Lives in this node's space, not among its children.
};

// A solid rectangle in the node's colour, from corner to corner of its parent's space while it stands at (0, 0).
class FillRect : public Node {
public:
    static std::shared_ptr<FillRect> create(Vec2 corner, Vec2 opposite, Color4 fill);
    Rect area() const { return {m_corner, contentSize()}; } // In its own space.

protected:
    explicit FillRect(Vec2 corner)
        : m_corner(corner)
    {
    }
    void draw(Renderer& renderer, const Affine& toWorld, Color4 tint) override;

private:
    Vec2 m_corner; // The lower left one.
};
