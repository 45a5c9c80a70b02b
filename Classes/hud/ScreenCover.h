#pragma once

#include "engine/Node.h"

// Whatever lies over the scene until the player has closed it or waited for it: popups, wheels, the help. Each says
// itself whether it still does. One that is closing doesn't count any more, nor one that has left the stage.
class ScreenCover {
public:
    static bool isAnyOpen();
    ScreenCover(const ScreenCover&) = delete;
    ScreenCover& operator=(const ScreenCover&) = delete;

protected:
    ScreenCover();
    virtual ~ScreenCover();
    virtual bool isOpen() const = 0;
};

// Makes a cover of what it is added to.
class CoverMark : public Node, public ScreenCover {
public:
    bool isOpen() const override { return isOnStage(); }
};
