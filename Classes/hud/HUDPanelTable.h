#pragma once

#include <memory>
#include <span>
#include <string>

class GenericPanel;
class HUDPanel;

// Makes a panel, not loaded yet, from its HUDTabID and the two texts of a queued popup. Null when there is nothing for
// the caller to show.
using HUDPanelMaker = std::shared_ptr<HUDPanel> (*)(int id, const std::string& first, const std::string& second);

// What a HUDTabID stands for: a button of the HUD, the layout file of its panel, and the panel's class.
struct HUDPanelRow {
    int id;
    const char* button = ""; // Empty for a panel without one.
    const char* layout = ""; // Empty when the class names its own.
    HUDPanelMaker make = nullptr; // Null is a plain HUDPanel.
    std::shared_ptr<GenericPanel> (*makePresented)() = nullptr; // Of a popup that shows and closes itself.
};

std::span<const HUDPanelRow> hudPanelRows();
std::shared_ptr<HUDPanel> makeHUDPanel(int id, const std::string& first, const std::string& second);
bool presentHUDPopup(int id); // False for one that doesn't show itself. One that does may have nothing to show.
