#include "rules/SymbolSet.h"

#include "engine/Log.h"
#include "engine/Text.h"
#include "engine/Texture.h"
#include "slot/ReelSymbol.h"

namespace {
constexpr float kMissingNameSize = 32;

SpriteFrame wholePicture(const std::string& file)
{
    const auto texture = Texture::create(file);
    return texture ? SpriteFrame {texture, {{}, texture->size()}} : SpriteFrame {};
}
}

void SymbolSet::addSymbol(const std::string& name, const std::string& file, bool isAnimated)
{
    const SpriteFrame picture = m_useSheet ? SpriteFrame {} : wholePicture(file);
    if (m_useSheet || picture.texture)
        m_symbols[name] = {picture, file, isAnimated};
}

std::vector<std::string> SymbolSet::getSymbolNames() const
{
    std::vector<std::string> names;
    for (const auto& symbol : m_symbols)
        names.push_back(symbol.first);
    return names;
}

std::shared_ptr<ReelSymbol> SymbolSet::createSymbol(int stop, SymbolName name) const
{
    const SymbolData_t* symbol = find(name.text());
    const auto sprite
        = symbol ? ReelSymbol::createReelSymbol(stop, name, frameOf(*symbol), symbol->isAnimated) : nullptr;
    if (!sprite)
        return missingSymbol(stop, name);
    if (m_isPixelExact)
        sprite->frame().texture->setPixelExact(true);
    return sprite;
}

std::shared_ptr<ReelSymbol> SymbolSet::missingSymbol(int stop, SymbolName name)
{
    const auto sprite = ReelSymbol::createReelSymbol(stop, name, wholePicture("missing.png"), false);
    if (!sprite) {
        log(LogLevel::Error, "", "createSymbol: Failed to substitue missing symbol for: %s", name.c_str());
        return ReelSymbol::createBlank(stop, name);
    }
    const auto label = Text::create(name.text(), "Arial", kMissingNameSize);
    label->setAnchor({0.5F, 0.5F});
    label->setPosition({sprite->contentSize().width / 2, sprite->contentSize().height / 2});
    sprite->addChild(label, 2);
    return sprite;
}

std::shared_ptr<Sprite> SymbolSet::getSymbolSprite(const std::string& name) const
{
    const SymbolData_t* symbol = find(name);
    const SpriteFrame frame = symbol ? frameOf(*symbol) : SpriteFrame {};
    return frame.texture ? Sprite::create(frame) : nullptr;
}

Rect SymbolSet::getSymbolRect(const std::string& name) const
{
    const SymbolData_t* symbol = find(name);
    return symbol ? symbol->picture.rect : Rect {};
}

std::shared_ptr<Texture> SymbolSet::getSymbolTexture(const std::string& name) const
{
    const SymbolData_t* symbol = find(name);
    return symbol ? frameOf(*symbol).texture : nullptr;
}

std::string SymbolSet::getSymbolTextureName(const std::string& name) const
{
    const SymbolData_t* symbol = find(name);
    if (!symbol)
        return "";
    return m_useSheet ? symbol->file : "noTextureName";
}

const SymbolData_t* SymbolSet::find(const std::string& name) const
{
    const auto found = m_symbols.find(name);
    return found != m_symbols.end() ? &found->second : nullptr;
}

SpriteFrame SymbolSet::frameOf(const SymbolData_t& symbol) const
{
    return m_useSheet ? SpriteFrames::get(symbol.file) : symbol.picture;
}
