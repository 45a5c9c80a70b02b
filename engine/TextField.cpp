#include "engine/TextField.h"

#include <algorithm>
#include <cmath>

#include <SDL.h>

#include "engine/Clock.h"
#include "engine/Renderer.h"
#include "engine/Touch.h"
#include "engine/Utf8.h"

namespace {
constexpr uint8_t kPlaceholderOpacity = 128;
constexpr int64_t kBlinkNanoseconds = 500'000'000;
constexpr float kCursorWidth = 3;

// The one that the keyboard types into.
std::weak_ptr<Object>& attached()
{
    static auto* const field = new std::weak_ptr<Object>;
    return *field;
}

std::shared_ptr<TextField> attachedField() { return std::static_pointer_cast<TextField>(attached().lock()); }

bool isControl(char byte) { return static_cast<uint8_t>(byte) < 0x20 || byte == 0x7F; }
}

std::shared_ptr<TextField> TextField::create(const std::string& placeholder, const std::string& font, float fontSize)
{
    return initialised(new TextField(placeholder, font, fontSize));
}

TextField::TextField(std::string placeholder, const std::string& font, float fontSize)
    : Widget(true)
    , m_label(Text::create("", font, fontSize))
    , m_placeholder(std::move(placeholder))
{
    m_label->setAnchor({0, 0.5f});
    setAnchor({0.5f, 0.5f});
}

bool TextField::init()
{
    refresh();
    // Sees the touches beside it that nothing above swallows, and claims none.
    const auto listener = TouchListener::create();
    listener->onBegan = [this](const Touch& touch) {
        if (!isHit(touch.location))
            detachKeyboard();
        return false;
    };
    addTouchListener(listener);
    return Widget::init();
}

void TextField::setText(const std::string& text)
{
    m_text = text;
    refresh();
}

int TextField::length() const
{
    return static_cast<int>(m_text.size() - std::ranges::count_if(m_text, continuesCharacter));
}

void TextField::setTextColor(Color4 color)
{
    m_textColor = color;
    refresh();
}

void TextField::setAlign(TextAlign align) { m_align = align; }

void TextField::refresh()
{
    m_label->setText(m_text.empty() ? m_placeholder : m_text);
    const uint8_t opacity = m_text.empty() ? kPlaceholderOpacity : 255;
    m_label->setTextColor(m_textColor.times({255, 255, 255, opacity}));
}

Size TextField::contentSize() const
{
    const Size size = Widget::contentSize();
    const Size text = m_label->contentSize();
    return {size.width > 0 ? size.width : text.width, size.height > 0 ? size.height : text.height};
}

void TextField::attachKeyboard()
{
    attached() = weak_from_this();
    if (SDL_WasInit(SDL_INIT_VIDEO))
        SDL_StartTextInput();
}

void TextField::detachKeyboard()
{
    if (!isAttached())
        return;
    attached().reset();
    if (SDL_WasInit(SDL_INIT_VIDEO))
        SDL_StopTextInput();
}

bool TextField::isAttached() const { return attached().lock().get() == this; }

void TextField::feedText(const std::string& text)
{
    const auto field = attachedField();
    std::string typed = text;
    std::erase_if(typed, isControl);
    if (!field || !field->isEnabled() || typed.empty())
        return;
    field->m_text += typed;
    field->refresh();
    field->raise(WidgetEvent::TextInserted);
}

void TextField::feedBackspace()
{
    const auto field = attachedField();
    if (!field || !field->isEnabled() || field->m_text.empty())
        return;
    std::string& text = field->m_text;
    while (text.size() > 1 && continuesCharacter(text.back()))
        text.pop_back();
    text.pop_back();
    field->refresh();
    field->raise(WidgetEvent::TextDeleted);
}

void TextField::touchEnded(const Touch& touch)
{
    if (isEnabled() && isHit(touch.location))
        attachKeyboard();
    Widget::touchEnded(touch); // Last: the handler may remove this field.
}

void TextField::onStageChanged()
{
    Widget::onStageChanged();
    if (!isOnStage())
        detachKeyboard();
}

void TextField::draw(Renderer& renderer, const Affine& toWorld, Color4 tint)
{
    const Size size = contentSize();
    const Size text = m_label->contentSize();
    const float room = size.width - text.width;
    // Of a text that is too long the end shows, where the player types.
    m_label->setPosition({room < 0 ? room : std::round(room * shareBefore(m_align)), size.height / 2});
    if (room < 0)
        renderer.clipToRect({{0, 0}, size}, toWorld);
    m_label->drawTree(renderer, toWorld, tint);
    if (room < 0)
        renderer.popClip();
    const bool isCursorLit = Clock::current()->steadyNanoseconds() / kBlinkNanoseconds % 2 == 0;
    if (m_hasCursor && isAttached() && isCursorLit)
        drawCursor(renderer, toWorld, tint);
}

void TextField::drawCursor(Renderer& renderer, const Affine& toWorld, Color4 tint) const
{
    const Size text = m_label->contentSize();
    const float x = m_label->position().x + (m_text.empty() ? 0 : text.width);
    const float y = (contentSize().height - text.height) / 2;
    renderer.fillRect({{x, y}, {kCursorWidth, text.height}}, toWorld, m_textColor.times(tint));
}
