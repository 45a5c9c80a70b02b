#include "hud/ScreenCover.h"

#include <algorithm>
#include <vector>

#include "engine/Touch.h"

namespace {
std::vector<const ScreenCover*> s_covers;
}

ScreenCover::ScreenCover()
{
    TouchDispatcher::get().cancelAll(); // A finger that is down on what it covers opens nothing any more.
    s_covers.push_back(this);
}

ScreenCover::~ScreenCover() { std::erase(s_covers, this); }
bool ScreenCover::isAnyOpen()
{
    return std::ranges::any_of(s_covers, [](const ScreenCover* cover) { return cover->isOpen(); });
}
