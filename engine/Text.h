#pragma once

#include <string>
#include <vector>

#include "engine/Node.h"

class Texture;

enum class TextAlign { Left, Center, Right };
float shareBefore(TextAlign align); // Of the free room: how much lies left of the text.

// A written text: "\n" breaks lines, UTF-8. Its content size is the rendered text's, right after every change.
class Text : public Node {
public:
    static std::shared_ptr<Text> create(const std::string& text, const std::string& font, float fontSize);
    ~Text() override;

    const std::string& text() const { return m_text; }
    void setText(const std::string& text);
    const std::string& font() const { return m_font; }
    void setFont(const std::string& font); // An unknown or empty name takes the font shipped with the app.
    float fontSize() const { return m_fontSize; }
    void setFontSize(float size);
    Color4 textColor() const { return m_textColor; }
    void setTextColor(Color4 color) { m_textColor = color; } // Times the node's own colour.
    void setAlign(TextAlign align);
    // Wraps at words and keeps this size; 0 x 0 ends that, a height of 0 follows the text. Centred text is centred in
    // height too, other text starts at the top.
    void setWrapSize(Size size);
    float renderedWidth() const; // Also when wrapped to a fixed size.

    void setOutline(Color4 color, int width);
    void setShadow(Color4 color = {0, 0, 0, 255}, Vec2 offset = {2, -2});
    void clearEffects();

    Size contentSize() const override;
    void setContentSize(Size size) override { setWrapSize(size); }

protected:
    Text(std::string text, std::string font, float fontSize);
    void draw(Renderer& renderer, const Affine& toWorld, Color4 tint) override;

private:
    struct Effects {
        Color4 outline {};
        int outlineWidth = 0;
        Color4 shadow {};
        Vec2 shadowOffset {};
        bool hasShadow = false;
    };
    void invalidate();
    void layOut() const;
    void render();

    std::string m_text;
    std::string m_font;
    float m_fontSize = 0;
    Color4 m_textColor;
    TextAlign m_align = TextAlign::Left;
    Size m_wrapSize;
    Effects m_effects;

    // What follows is kept until the text changes.
    mutable bool m_isLaidOut = false;
    mutable std::vector<std::string> m_lines;
    mutable Size m_textSize;
    // The pictures are made when first seen after a change.
    bool m_isRendered = false;
    std::shared_ptr<Texture> m_letters;
    std::shared_ptr<Texture> m_outline; // With the letters in it: the shadow's shape too.
};
