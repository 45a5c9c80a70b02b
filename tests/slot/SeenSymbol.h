#pragma once

#include "slot/ReelNode.h"
#include "slot/ReelSymbol.h"

// What the player sees in a cell: the reel's own symbol, or that of a tile over it.
inline SymbolName seenSymbol(const ReelNode& reel, int row)
{
    SymbolName top = reel.getActiveSymbolAtRow(row)->getSymbol();
    for (const auto& tile : reel.parent()->children())
        if (tile->isVisible() && tile->childCount() > 0 && tile->position() == reel.getCellCenter(row))
            if (const auto face = std::dynamic_pointer_cast<ReelSymbol>(tile->children().back());
                face && face->opacity() == 255)
                top = face->getSymbol();
    return top;
}
