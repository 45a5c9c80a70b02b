#include "engine/Slider.h"

#include <algorithm>
#include <cmath>

#include "engine/Sprite.h"
#include "engine/Touch.h"

std::shared_ptr<Slider> Slider::create(const std::string& barImage, const std::string& knobImage)
{
    auto bar = Sprite::create(barImage);
    auto knob = Sprite::create(knobImage);
    return bar && knob ? initialised(new Slider(std::move(bar), std::move(knob))) : nullptr;
}

Slider::Slider(std::shared_ptr<Sprite> bar, std::shared_ptr<Sprite> knob)
    : Widget(true)
    , m_bar(std::move(bar))
    , m_knob(std::move(knob))
{
    setAnchor({0.5f, 0.5f});
}

bool Slider::init()
{
    if (!Widget::init())
        return false;
    m_bar->setAnchor({0, 0});
    addChild(m_bar);
    addChild(m_knob);
    setContentSize(m_bar->contentSize());
    return true;
}

void Slider::setPercent(int percent)
{
    m_percent = std::clamp(percent, 0, 100);
    placeKnob();
}

void Slider::setContentSize(Size size)
{
    Widget::setContentSize(size);
    m_bar->setContentSize(size);
    placeKnob();
}

void Slider::placeKnob()
{
    const Size size = contentSize();
    m_knob->setPosition({size.width * static_cast<float>(m_percent) / 100, size.height / 2});
}

bool Slider::touchBegan(const Touch& touch)
{
    const bool isClaimed = Widget::touchBegan(touch);
    if (isClaimed)
        follow(touch);
    return isClaimed;
}

void Slider::touchMoved(const Touch& touch)
{
    Widget::touchMoved(touch);
    follow(touch);
}

void Slider::follow(const Touch& touch)
{
    const float width = contentSize().width;
    if (!isEnabled() || width <= 0)
        return;
    const int before = m_percent;
    const float share = std::clamp(toLocal(touch.location).x / width, 0.f, 1.f);
    setPercent(static_cast<int>(std::lround(share * 100)));
    if (m_percent != before)
        raise(WidgetEvent::PercentChanged);
}
