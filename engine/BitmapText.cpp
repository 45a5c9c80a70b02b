#include "engine/BitmapText.h"

std::shared_ptr<BitmapText> BitmapText::create(const std::string& text, const std::string& font, float size)
{
    return initialised(new BitmapText(text, font, size));
}

BitmapText::BitmapText(const std::string& text, const std::string& font, float size)
    : m_letters(Text::create(text, font, size))
{
    m_letters->setAnchor({0, 0});
    setAnchor({0.5f, 0.5f});
}

const std::string& BitmapText::text() const { return m_letters->text(); }

void BitmapText::setText(const std::string& text) { m_letters->setText(text); }

void BitmapText::setAlign(TextAlign align) { m_letters->setAlign(align); }

Size BitmapText::contentSize() const { return m_letters->contentSize(); }

void BitmapText::setContentSize(Size size) { m_letters->setContentSize(size); }

void BitmapText::draw(Renderer& renderer, const Affine& toWorld, Color4 tint)
{
    m_letters->drawTree(renderer, toWorld, tint);
}
