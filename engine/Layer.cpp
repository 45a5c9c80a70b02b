#include "engine/Layer.h"

#include "engine/Renderer.h"
#include "engine/View.h"

std::shared_ptr<Layer> Layer::create() { return initialised(new Layer); }

bool Layer::init()
{
    setPlacedByCorner();
    setContentSize(View::get().designSize());
    setAnchor({0.5f, 0.5f});
    return Node::init();
}

std::shared_ptr<ColorLayer> ColorLayer::create(Color4 fill) { return initialised(new ColorLayer(fill)); }

ColorLayer::ColorLayer(Color4 fill)
{
    setColor(fill.rgb());
    setOpacity(fill.a);
    setCascading(false); // The fill's, not its children's.
}

bool ColorLayer::init() { return Layer::init(); }

void ColorLayer::draw(Renderer& renderer, const Affine& toWorld, Color4 tint)
{
    renderer.fillRect({{0, 0}, contentSize()}, toWorld, tint);
}

std::shared_ptr<GradientLayer> GradientLayer::create(Size size)
{
    const auto layer = initialised(new GradientLayer);
    layer->setPlacedByCorner();
    layer->setContentSize(size);
    layer->setAnchor({0.5f, 0.5f});
    return layer;
}

void GradientLayer::draw(Renderer& renderer, const Affine& toWorld, Color4 tint)
{
    const Color4 left = Color4 {0, 0, 0, m_startOpacity}.times(tint);
    const Color4 right = Color4 {255, 255, 255, 255}.times(tint);
    renderer.fillGradient({{0, 0}, contentSize()}, toWorld, left, right);
}
