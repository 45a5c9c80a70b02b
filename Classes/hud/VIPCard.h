#pragma once

#include <memory>

class Button;
class LayeredScene;
class Node;
struct Size;

std::shared_ptr<Button> makeTapArea(Size size); // Invisible.

// Lays the player's VIP card on a scene's holder, with a touch area of that tag over it. Again when the tier changes:
// the card is replaced. Without a holder or a card nothing new is shown.
void showPlayerVIPCard(
    LayeredScene& scene, const std::shared_ptr<Node>& holder, int buttonTag, float guestScale = 0.85f);
