#pragma once

#include "engine/Widget.h"

// A rectangle that may be filled, may clip its children and, with touch on, swallows touches without a handler.
class Panel : public Widget {
public:
    static std::shared_ptr<Panel> create(Size size);

    void setFill(Color4 fill) { m_fill = fill; } // Opacity 0 is invisible and still swallows.
    void setClipping(bool isClipping) { m_isClipping = isClipping; }
    void drawTree(Renderer& renderer, const Affine& parentToWorld, Color4 parentTint) override;

protected:
    Panel();
    void draw(Renderer& renderer, const Affine& toWorld, Color4 tint) override;
    bool clipsAway(Vec2 point) const override;

private:
    Color4 m_fill {0, 0, 0, 0};
    bool m_isClipping = false;
};
