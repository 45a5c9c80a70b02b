#pragma once

#include <string>

#include "engine/Node.h"

class Text;

// A text in a ready-drawn font: no font size, no effects; scale it. Not a kind of Text: the game tells them apart.
class BitmapText : public Node {
public:
    static std::shared_ptr<BitmapText> create(const std::string& text, const std::string& font);

    const std::string& text() const;
    void setText(const std::string& text);
    Size contentSize() const override;

protected:
    BitmapText(const std::string& text, const std::string& font);
    void draw(Renderer& renderer, const Affine& toWorld, Color4 tint) override;

private:
    std::shared_ptr<Text> m_letters;
};
