#pragma once

#include <memory>
#include <string>

class GenericPanel;
class Node;

// Adds a popup to a layer and opens it. Null of either is no popup.
bool presentOn(const std::shared_ptr<Node>& layer, const std::shared_ptr<GenericPanel>& popup, int z = 0);

// What the VIP card's button opens: the programme for members, the offer to join for the others.
bool showVIPPopup(const std::shared_ptr<Node>& layer, const std::string& screen);
