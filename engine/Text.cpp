#include "engine/Text.h"

#include <algorithm>
#include <cmath>
#include <string_view>
#include <utility>

#include "engine/Log.h"
#include "engine/Pixels.h"
#include "engine/Renderer.h"
#include "engine/TextFont.h"

namespace {
void addWrapped(std::vector<std::string>& lines, const TextFont& font, std::string_view paragraph, int width)
{
    while (width > 0 && !paragraph.empty()) {
        const size_t length = font.fittingLength(paragraph, width);
        if (length == paragraph.size())
            break;
        lines.emplace_back(paragraph.substr(0, length));
        const size_t next = paragraph.find_first_not_of(' ', length);
        if (next == std::string::npos)
            return;
        paragraph.remove_prefix(next);
    }
    lines.emplace_back(paragraph);
}

// All lines, with room for an outline on every side.
Picture drawn(const std::vector<std::string>& lines, const TextFont& font, Size textSize, int margin, TextAlign align)
{
    const int width = static_cast<int>(textSize.width) + 2 * margin;
    const int height = static_cast<int>(textSize.height) + 2 * margin;
    // A counter's texture stays while its digits differ a little in width.
    constexpr int kStep = 32;
    Picture picture(
        SDL_CreateRGBSurfaceWithFormat(0, (width + kStep - 1) / kStep * kStep, height, 32, SDL_PIXELFORMAT_ARGB8888));
    if (!font || !picture) {
        log(LogLevel::Error, "text", "%d x %d can't be drawn: %s", width, height, SDL_GetError());
        return nullptr;
    }
    const int lineHeight = (height - 2 * margin) / static_cast<int>(lines.size());
    int top = 0;
    for (const auto& line : lines) {
        const Picture ink = line.empty() ? nullptr : font.draw(line);
        if (ink)
            addInk(*picture, *ink, static_cast<int>(static_cast<float>(width - ink->w) * shareBefore(align)), top);
        top += lineHeight;
    }
    return picture;
}

// A text that neither turns nor grows is drawn on whole units: sharp.
Affine sharp(Affine toWorld)
{
    if (toWorld.a == 1 && toWorld.d == 1 && toWorld.b == 0 && toWorld.c == 0) {
        toWorld.tx = std::round(toWorld.tx);
        toWorld.ty = std::round(toWorld.ty);
    }
    return toWorld;
}
}

float shareBefore(TextAlign align)
{
    switch (align) {
    case TextAlign::Left: return 0;
    case TextAlign::Center: return 0.5f;
    case TextAlign::Right: return 1;
    }
    return 0;
}

std::shared_ptr<Text> Text::create(const std::string& text, const std::string& font, float fontSize)
{
    return initialised(new Text(text, font, fontSize));
}

Text::Text(std::string text, std::string font, float fontSize)
    : m_text(std::move(text))
    , m_font(std::move(font))
    , m_fontSize(fontSize)
{
    setAnchor({0.5f, 0.5f});
}

Text::~Text() = default;

void Text::setText(const std::string& text)
{
    if (text == m_text)
        return;
    m_text = text;
    invalidate();
}

void Text::setFont(const std::string& font)
{
    if (font == m_font)
        return;
    m_font = font;
    invalidate();
}

void Text::setFontSize(float size)
{
    if (size == m_fontSize)
        return;
    m_fontSize = size;
    invalidate();
}

void Text::setAlign(TextAlign align)
{
    m_align = align;
    invalidate();
}

void Text::setWrapSize(Size size)
{
    if (size == m_wrapSize)
        return;
    m_wrapSize = size;
    invalidate();
}

float Text::renderedWidth() const
{
    layOut();
    return m_textSize.width;
}

void Text::setOutline(Color4 color, int width)
{
    m_effects.outline = color;
    width = std::max(width, 0);
    if (std::exchange(m_effects.outlineWidth, width) != width)
        m_isRendered = false;
}

void Text::setShadow(Color4 color, Vec2 offset)
{
    m_effects.shadow = color;
    m_effects.shadowOffset = offset;
    m_effects.hasShadow = true;
}

void Text::clearEffects()
{
    m_effects = {};
    m_isRendered = false;
}

Size Text::contentSize() const
{
    layOut();
    return {m_wrapSize.width > 0 ? m_wrapSize.width : m_textSize.width,
        m_wrapSize.height > 0 ? m_wrapSize.height : m_textSize.height};
}

void Text::invalidate()
{
    m_isLaidOut = false;
    m_isRendered = false;
}

void Text::layOut() const
{
    if (m_isLaidOut)
        return;
    m_isLaidOut = true;
    m_lines.clear();
    m_textSize = {};
    const TextFont font(m_font, m_fontSize);
    if (!font)
        return;
    const std::string text = font.writable(m_text);
    for (size_t start = 0; start <= text.size();) {
        const size_t end = std::min(text.find('\n', start), text.size());
        addWrapped(
            m_lines, font, std::string_view(text).substr(start, end - start), static_cast<int>(m_wrapSize.width));
        start = end + 1;
    }
    int width = 0;
    for (const auto& line : m_lines)
        width = std::max(width, font.width(line));
    m_textSize = {static_cast<float>(width), static_cast<float>(font.lineHeight() * m_lines.size())};
}

void Text::render()
{
    m_isRendered = true;
    const auto show = [](std::shared_ptr<Texture>& texture, Picture picture) {
        const Size size = picture ? Size {static_cast<float>(picture->w), static_cast<float>(picture->h)} : Size {};
        if (!picture)
            texture = nullptr;
        else if (texture && texture->size() == size)
            texture->m_pixels->replace(picture.release());
        else
            texture = initialised(new Texture(std::make_unique<Texture::Pixels>(picture.release(), "", true)));
    };
    const int margin = m_effects.outlineWidth;
    Picture letters = drawn(m_lines, TextFont(m_font, m_fontSize), m_textSize, 0, m_align);
    Picture outline;
    if (letters && margin > 0)
        outline = drawn(m_lines, TextFont(m_font, m_fontSize, margin), m_textSize, margin, m_align);
    if (outline)
        addInk(*outline, *letters, margin, margin);
    show(m_letters, std::move(letters));
    show(m_outline, std::move(outline));
}

void Text::draw(Renderer& renderer, const Affine& toWorld, Color4 tint)
{
    layOut();
    if (m_textSize.width <= 0)
        return;
    const Size box = contentSize();
    const float above = m_align == TextAlign::Center ? 0.5f : 0;
    const Rect letters {{std::round((box.width - m_textSize.width) * shareBefore(m_align)),
                            std::round((box.height - m_textSize.height) * (1 - above))},
        m_textSize};
    const auto margin = static_cast<float>(m_effects.outlineWidth);
    const Rect outlined {
        letters.origin - Vec2 {margin, margin}, {m_textSize.width + 2 * margin, m_textSize.height + 2 * margin}};
    const Rect shadow {outlined.origin + m_effects.shadowOffset, outlined.size};
    const Affine place = sharp(toWorld);
    if (!renderer.isSeen(m_effects.hasShadow ? outlined.united(shadow) : outlined, place))
        return;
    if (!m_isRendered)
        render();
    if (!m_letters)
        return;

    const auto put = [&](const Texture& texture, const Rect& target, Color4 color) {
        renderer.drawTexture(texture, {{0, 0}, target.size}, target, place, color);
    };
    const Color4 fade {255, 255, 255, tint.a}; // The node's colour is for the letters alone.
    if (m_effects.hasShadow)
        put(m_outline ? *m_outline : *m_letters, shadow, m_effects.shadow.times(fade));
    if (m_outline)
        put(*m_outline, outlined, m_effects.outline.times(fade));
    put(*m_letters, letters, m_textColor.times(tint));
}
