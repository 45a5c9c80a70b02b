#include "hud/WhenShown.h"

#include <utility>
#include <vector>

#include "hud/HUDManager.h"

namespace {
std::vector<std::function<void(HUDManager& hud)>> s_calls;
}

void whenHUDIsShown(std::function<void(HUDManager& hud)> call)
{
    HUDManager& hud = *HUDManager::getInstance();
    if (hud.getHUDNode() && hud.getModalLayer())
        call(hud);
    else
        s_calls.push_back(std::move(call));
}

void runCallsForHUD(HUDManager& hud)
{
    for (const auto& call : std::exchange(s_calls, {}))
        call(hud);
}

void forgetCallsForHUD() { s_calls.clear(); }
