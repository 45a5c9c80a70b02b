#pragma once

#include "engine/Sprite.h"
#include "rules/SymbolName.h"

// The picture of one symbol on a reel.
class ReelSymbol : public Sprite {
public:
    // Null when the frame has no texture.
    static std::shared_ptr<ReelSymbol> createReelSymbol(
        int stop, SymbolName symbol, const SpriteFrame& frame, bool isAnimated);
    static std::shared_ptr<ReelSymbol> createBlank(int stop, SymbolName symbol);

    int getStop() const { return m_stop; } // The stop it stands for, not reduced to the strip.
    SymbolName getSymbol() const { return m_symbol; }
    bool isAnimated() const { return m_isAnimated; } // Has win animations.
    void setAnimated(bool isAnimated) { m_isAnimated = isAnimated; }

private:
    ReelSymbol(int stop, SymbolName symbol, const SpriteFrame& frame, bool isAnimated);

    int m_stop;
    SymbolName m_symbol;
    bool m_isAnimated;
};
