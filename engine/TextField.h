#pragma once

#include <string>

#include "engine/Text.h"
#include "engine/Widget.h"

// One line that the player types into. Touching it attaches the keyboard.
class TextField : public Widget {
public:
    static std::shared_ptr<TextField> create(const std::string& placeholder, const std::string& font, float fontSize);
    bool init() override;

    const std::string& text() const { return m_text; }
    void setText(const std::string& text); // Raises no event.
    int length() const; // In characters.
    void setTextColor(Color4 color);
    void setAlign(TextAlign align);
    void setCursorEnabled(bool isEnabled) { m_hasCursor = isEnabled; }

    void attachKeyboard();
    void detachKeyboard();
    bool isAttached() const;

    // The one entry for typed text, for the window and for tests. Goes to the attached field, if any.
    static void feedText(const std::string& text);
    static void feedBackspace();

    void touchEnded(const Touch& touch) override;
    Size contentSize() const override; // Its text's until set by hand.

protected:
    TextField(std::string placeholder, const std::string& font, float fontSize);
    void draw(Renderer& renderer, const Affine& toWorld, Color4 tint) override;
    void onStageChanged() override;

private:
    void refresh();
    void drawCursor(Renderer& renderer, const Affine& toWorld, Color4 tint) const;

    std::shared_ptr<Text> m_label;
    std::string m_text;
    std::string m_placeholder;
    Color4 m_textColor;
    TextAlign m_align = TextAlign::Left;
    bool m_hasCursor = true;
};
