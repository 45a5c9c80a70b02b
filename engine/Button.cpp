#include "engine/Button.h"

#include "engine/Renderer.h"
#include "engine/Sprite.h"
#include "engine/Touch.h"

namespace {
constexpr Color4 kDimmed {128, 128, 128, 255};
enum Look { kNormal, kPressed, kDisabled };
std::function<void()> onTapped;
}

std::shared_ptr<Button> Button::create() { return initialised(new Button); }

std::shared_ptr<Button> Button::create(
    const std::string& normal, const std::string& pressed, const std::string& disabled)
{
    const auto button = create();
    return button->setImages(normal, pressed, disabled) ? button : nullptr;
}

Button::Button()
    : Widget(true)
{
    setAnchor({0.5f, 0.5f});
}

bool Button::setImages(const std::string& normal, const std::string& pressed, const std::string& disabled)
{
    std::array<std::shared_ptr<Sprite>, 3> pictures;
    const std::array names {&normal, &pressed, &disabled};
    for (size_t i = 0; i < names.size(); ++i) {
        if (names[i]->empty() && i != kNormal)
            continue;
        pictures[i] = Sprite::create(*names[i]);
        if (!pictures[i])
            return false;
        pictures[i]->setAnchor({0, 0});
    }
    m_pictures = std::move(pictures);
    if (!m_isSizedByHand)
        Widget::setContentSize(m_pictures[kNormal]->contentSize());
    fitPictures();
    return true;
}

void Button::setContentSize(Size size)
{
    m_isSizedByHand = true;
    Widget::setContentSize(size);
    fitPictures();
}

void Button::touchEnded(const Touch& touch)
{
    if (onTapped && isEnabled() && isHit(touch.location))
        onTapped();
    Widget::touchEnded(touch);
}

void Button::setTapListener(std::function<void()> listener) { onTapped = std::move(listener); }

void Button::fitPictures()
{
    for (const auto& picture : m_pictures) {
        if (picture)
            picture->setContentSize(contentSize());
    }
}

void Button::draw(Renderer& renderer, const Affine& toWorld, Color4 tint)
{
    const Look look = !isBright() ? kDisabled : isHighlighted() ? kPressed : kNormal;
    if (m_pictures[look])
        m_pictures[look]->drawTree(renderer, toWorld, tint);
    else if (m_pictures[kNormal])
        m_pictures[kNormal]->drawTree(renderer, toWorld, look == kDisabled ? tint.times(kDimmed) : tint);
}
