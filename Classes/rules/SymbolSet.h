#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/SpriteFrames.h"
#include "rules/SymbolName.h"

class ReelSymbol;
class Sprite;

struct SymbolData_t {
    SpriteFrame picture {}; // Of its own; empty for a symbol of the sheet.
    std::string file {}; // The picture's, or the frame's name in the sheet.
    bool isAnimated = false; // Has win animations.
};

// The symbols of one slot or bonus, and the sprites made of them. Their pictures come from the slot's sprite sheet, or
// from a file each.
class SymbolSet {
public:
    static std::shared_ptr<SymbolSet> create(bool useSheet) { return std::make_shared<SymbolSet>(useSheet); }
    explicit SymbolSet(bool useSheet)
        : m_useSheet(useSheet)
    {
    }

    void setSymbolSize(Size size) { m_symbolSize = size; }
    Size getSymbolSize() const { return m_symbolSize; }
    void setPixelExact() { m_isPixelExact = true; } // For symbols in parts that must meet without a seam.
    void addSymbol(const std::string& name, const std::string& file, bool isAnimated); // Left out without its picture.
    void removeSymbol(const std::string& name) { m_symbols.erase(name); }
    std::vector<std::string> getSymbolNames() const; // Sorted.

    // The sprite that a reel shows; never null: a placeholder bears the name of a symbol without picture.
    std::shared_ptr<ReelSymbol> createSymbol(int stop, SymbolName name) const;
    std::shared_ptr<Sprite> getSymbolSprite(const std::string& name) const; // For other views. Null when unknown.

    // Empty for an unknown name.
    Rect getSymbolRect(const std::string& name) const;
    std::shared_ptr<Texture> getSymbolTexture(const std::string& name) const;
    std::string getSymbolTextureName(const std::string& name) const; // "noTextureName" without a sheet.

private:
    const SymbolData_t* find(const std::string& name) const;
    SpriteFrame frameOf(const SymbolData_t& symbol) const;
    static std::shared_ptr<ReelSymbol> missingSymbol(int stop, SymbolName name);

    std::map<std::string, SymbolData_t> m_symbols;
    Size m_symbolSize;
    bool m_useSheet;
    bool m_isPixelExact = false;
};
