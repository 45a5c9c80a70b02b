#pragma once

#include <string>

#include "engine/Text.h"

// A text in a ready-drawn font: no font size, no effects; scale it. Not a kind of Text: the game tells them apart.
class BitmapText : public Node {
public:
    static constexpr float kSize = 64;
    static std::shared_ptr<BitmapText> create(const std::string& text, const std::string& font, float size = kSize);

    const std::string& text() const;
    void setText(const std::string& text);
    void setAlign(TextAlign align);
    Size contentSize() const override;
    void setContentSize(Size size) override; // Wraps, as for Text.

protected:
    BitmapText(const std::string& text, const std::string& font, float size);
    void draw(Renderer& renderer, const Affine& toWorld, Color4 tint) override;

private:
    std::shared_ptr<Text> m_letters;
};
