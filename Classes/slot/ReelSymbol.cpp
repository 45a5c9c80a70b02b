#include "slot/ReelSymbol.h"

#include "engine/Texture.h"

ReelSymbol::ReelSymbol(int stop, SymbolName symbol, const SpriteFrame& frame, bool isAnimated)
    : Sprite(frame)
    , m_stop(stop)
    , m_symbol(symbol)
    , m_isAnimated(isAnimated)
{
}

std::shared_ptr<ReelSymbol> ReelSymbol::createReelSymbol(
    int stop, SymbolName symbol, const SpriteFrame& frame, bool isAnimated)
{
    if (!frame.texture)
        return nullptr;
    frame.texture->setPixelExact(true);
    return initialised(new ReelSymbol(stop, symbol, frame, isAnimated));
}

std::shared_ptr<ReelSymbol> ReelSymbol::createBlank(int stop, SymbolName symbol)
{
    return initialised(new ReelSymbol(stop, symbol, {}, false));
}
