#pragma once

#include "engine/Node.h"

// A node the size of the screen. Its lower left corner stays at its position; it turns and scales about its middle.
class Layer : public Node {
public:
    static std::shared_ptr<Layer> create();
    bool init() override;

protected:
    Layer() = default;
};

// A layer filled with one colour.
class ColorLayer : public Layer {
public:
    static std::shared_ptr<ColorLayer> create(Color4 fill);
    bool init() override;

protected:
    explicit ColorLayer(Color4 fill);
    void draw(Renderer& renderer, const Affine& toWorld, Color4 tint) override;
};

// Runs from black on the left, with an opacity of its own, to white on the right. Grows to the right of its position.
class GradientLayer : public Layer {
public:
    static std::shared_ptr<GradientLayer> create(Size size);

    void setStartOpacity(uint8_t opacity) { m_startOpacity = opacity; }

protected:
    GradientLayer() = default;
    void draw(Renderer& renderer, const Affine& toWorld, Color4 tint) override;

private:
    uint8_t m_startOpacity = 255;
};
