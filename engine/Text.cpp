#include "engine/Text.h"

#include <algorithm>
#include <cmath>

#include "engine/Fonts.h"
#include "engine/Log.h"
#include "engine/Pixels.h"
#include "engine/Renderer.h"

namespace {
constexpr SDL_Color kInk {255, 255, 255, 255}; // Coloured when drawn.
constexpr uint32_t kNoInk = 0x00FFFFFF;

int widthOf(TTF_Font* font, const std::string& line)
{
    int width = 0;
    if (!line.empty())
        TTF_SizeUTF8(font, line.c_str(), &width, nullptr);
    return width;
}

int heightOf(TTF_Font* font) { return std::max(TTF_FontHeight(font), TTF_FontLineSkip(font)); }

// How many bytes of the paragraph fit on one line: up to its last space that does, else as many letters as do.
size_t fittingLength(TTF_Font* font, const std::string& paragraph, int width)
{
    int extent = 0;
    int characters = 0;
    TTF_MeasureUTF8(font, paragraph.c_str(), width, &extent, &characters);
    size_t length = 0;
    for (int i = 0; i < std::max(characters, 1) && length < paragraph.size(); ++i) {
        do
            ++length;
        while (length < paragraph.size() && continuesCharacter(paragraph[length]));
    }
    if (length == paragraph.size() || paragraph[length] == ' ')
        return length;
    const size_t space = paragraph.rfind(' ', length - 1);
    return space == std::string::npos || space == 0 ? length : space;
}

void addWrapped(std::vector<std::string>& lines, TTF_Font* font, std::string paragraph, int width)
{
    while (width > 0 && widthOf(font, paragraph) > width) {
        const size_t length = fittingLength(font, paragraph, width);
        lines.push_back(paragraph.substr(0, length));
        const size_t next = paragraph.find_first_not_of(' ', length);
        if (next == std::string::npos)
            return;
        paragraph.erase(0, next);
    }
    lines.push_back(std::move(paragraph));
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

bool continuesCharacter(char byte) { return (static_cast<uint8_t>(byte) & 0xC0) == 0x80; }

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
    if (m_effects.outlineWidth != width)
        m_outline = nullptr;
    m_effects.outlineWidth = std::max(width, 0);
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
    m_outline = nullptr;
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
    m_letters = nullptr;
    m_outline = nullptr;
}

void Text::layOut() const
{
    if (m_isLaidOut)
        return;
    m_isLaidOut = true;
    m_lines.clear();
    m_textSize = {};
    TTF_Font* font = Fonts::get(m_font, m_fontSize);
    if (!font)
        return;
    for (size_t start = 0; start <= m_text.size();) {
        const size_t end = std::min(m_text.find('\n', start), m_text.size());
        addWrapped(m_lines, font, m_text.substr(start, end - start), static_cast<int>(m_wrapSize.width));
        start = end + 1;
    }
    int width = 0;
    for (const auto& line : m_lines)
        width = std::max(width, widthOf(font, line));
    m_textSize = {static_cast<float>(width), static_cast<float>(heightOf(font) * m_lines.size())};
}

// All lines in white; with an outline the picture is larger by its width on every side.
std::shared_ptr<Texture> Text::render(int outlineWidth) const
{
    TTF_Font* font = Fonts::get(m_font, m_fontSize, outlineWidth);
    const int width = static_cast<int>(m_textSize.width) + 2 * outlineWidth;
    const int height = static_cast<int>(m_textSize.height) + 2 * outlineWidth;
    SDL_Surface* picture = SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_ARGB8888);
    if (!font || !picture) {
        log(LogLevel::Error, "text", "%d x %d can't be drawn: %s", width, height, SDL_GetError());
        SDL_FreeSurface(picture);
        return nullptr;
    }
    SDL_FillRect(picture, nullptr, kNoInk);
    const int lineHeight = (height - 2 * outlineWidth) / static_cast<int>(m_lines.size());
    SDL_Rect place {};
    for (const auto& line : m_lines) {
        if (SDL_Surface* ink = line.empty() ? nullptr : TTF_RenderUTF8_Blended(font, line.c_str(), kInk)) {
            place.x = static_cast<int>(static_cast<float>(width - ink->w) * shareBefore(m_align));
            SDL_Rect target = place; // The blit changes it.
            SDL_BlitSurface(ink, nullptr, picture, &target);
            SDL_FreeSurface(ink);
        }
        place.y += lineHeight;
    }
    return initialised(new Texture(std::make_unique<Texture::Pixels>(picture)));
}

void Text::draw(Renderer& renderer, const Affine& toWorld, Color4 tint)
{
    layOut();
    if (m_textSize.width <= 0)
        return;
    const int outlineWidth = m_effects.outlineWidth;
    if (!m_letters)
        m_letters = render(0);
    if (!m_outline && outlineWidth > 0)
        m_outline = render(outlineWidth);
    if (!m_letters)
        return;

    const Size box = contentSize();
    const float above = m_align == TextAlign::Center ? 0.5f : 0;
    const Rect letters {{std::round((box.width - m_textSize.width) * shareBefore(m_align)),
                            std::round((box.height - m_textSize.height) * (1 - above))},
        m_textSize};
    const auto put = [&, place = sharp(toWorld)](const Texture& texture, float margin, Vec2 offset, Color4 color) {
        const Rect target {letters.origin + offset - Vec2 {margin, margin}, texture.size()};
        renderer.drawTexture(texture, {{0, 0}, texture.size()}, target, place, color);
    };
    const auto margin = static_cast<float>(outlineWidth);
    const Color4 fade {255, 255, 255, tint.a}; // The node's colour is for the letters alone.
    if (m_effects.hasShadow)
        put(m_outline ? *m_outline : *m_letters, m_outline ? margin : 0, m_effects.shadowOffset,
            m_effects.shadow.times(fade));
    if (m_outline)
        put(*m_outline, margin, {}, m_effects.outline.times(fade));
    put(*m_letters, 0, {}, m_textColor.times(tint));
}
