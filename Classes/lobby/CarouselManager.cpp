#include "lobby/CarouselManager.h"

#include <algorithm>

#include "base/MapValue.h"
#include "engine/Clipping.h"
#include "engine/Sprite.h"
#include "engine/Text.h"
#include "engine/Widget.h"

namespace {
constexpr const char* kPicture = "picture";
constexpr int kSeatsOnASide = 3;
}

CarouselSeat::CarouselSeat(const std::shared_ptr<Widget>& button, const std::shared_ptr<Sprite>& placeholder)
    : m_stencil(Sprite::create(placeholder->frame()))
    , m_name(button->getChildByName<Text>("label_name"))
{
    const auto clip = ClipStencil::create(m_stencil);
    clip->setPosition({placeholder->contentSize().width / 2, placeholder->contentSize().height / 2});
    placeholder->addChild(clip);
    m_clip = clip;
    if (m_name)
        m_name->setOutline({0, 0, 0, 255}, 2);
}

void CarouselSeat::setName(const std::string& name)
{
    if (m_name)
        m_name->setText(name);
}

void CarouselSeat::setPicture(const std::shared_ptr<Sprite>& picture)
{
    if (!picture)
        return;
    if (const auto old = m_clip->getChildByName(kPicture))
        old->removeFromParent();
    picture->setName(kPicture);
    const Size shape = m_stencil->contentSize();
    const Size size = picture->contentSize();
    if (size.width == 0 || size.height == 0)
        return;
    picture->setScale(1 / std::min(size.height / shape.height, size.width / shape.width));
    m_clip->addChild(picture);
}

CarouselManager* CarouselManager::getInstance()
{
    static CarouselManager manager;
    return &manager;
}

bool CarouselManager::loadCarouselSeats(const std::shared_ptr<Node>& hud)
{
    const auto left = hud->getChildByName("carousel_left");
    const auto right = hud->getChildByName("carousel_right");
    for (int i = 0; i < 2 * kSeatsOnASide; ++i)
        if (!loadCarouselSeat(i, i < kSeatsOnASide ? left : right))
            return false;
    return true;
}

bool CarouselManager::loadCarouselSeat(int index, const std::shared_ptr<Node>& parent)
{
    if (!parent)
        return false;
    const auto button = parent->getChildByName<Widget>("button_carousel_" + std::to_string(index));
    const auto placeholder = parent->getChildByName<Sprite>("friend_image_" + std::to_string(index));
    if (!button || !placeholder)
        return false;
    m_seats[index] = std::make_shared<CarouselSeat>(button, placeholder);
    return true;
}

std::shared_ptr<CarouselSeat> CarouselManager::getSeat(int index) const { return valueAt(m_seats, index); }
