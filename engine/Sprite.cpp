#include "engine/Sprite.h"

#include "engine/Log.h"
#include "engine/Renderer.h"
#include "engine/Texture.h"

std::shared_ptr<Sprite> Sprite::create(const std::string& image)
{
    return image.starts_with('#') ? createWithFrameName(image.substr(1)) : create(Texture::create(image));
}

std::shared_ptr<Sprite> Sprite::createWithFrameName(const std::string& name)
{
    const SpriteFrame frame = SpriteFrames::get(name);
    if (!frame.texture)
        log(LogLevel::Error, "sprite", "no frame \"%s\" in the loaded sheets", name.c_str());
    return create(frame);
}

std::shared_ptr<Sprite> Sprite::create(const SpriteFrame& frame)
{
    return frame.texture ? initialised(new Sprite(frame)) : nullptr;
}

std::shared_ptr<Sprite> Sprite::create(std::shared_ptr<Texture> texture)
{
    if (!texture)
        return nullptr;
    const Rect whole {{0, 0}, texture->size()};
    return create(SpriteFrame {.texture = std::move(texture), .rect = whole});
}

std::shared_ptr<Sprite> Sprite::createBlank() { return initialised(new Sprite); }

Sprite::Sprite() { setAnchor({0.5f, 0.5f}); }

Sprite::Sprite(const SpriteFrame& frame)
    : Sprite()
{
    setFrame(frame);
}

void Sprite::setFrame(const SpriteFrame& frame)
{
    m_frame = frame;
    setContentSize(frame.rect.size);
}

void Sprite::draw(Renderer& renderer, const Affine& toWorld, Color4 tint)
{
    if (m_frame.texture)
        renderer.drawTexture(*m_frame.texture, m_frame.rect, {{0, 0}, contentSize()}, toWorld, tint, m_blend);
}
