#include "lobby/SlotPreviewNode.h"

#include "shell/GameApplication.h"

void SlotPreviewNode::launchGame() { launchAfterSplash(GameApplication::transitionToSlotNamed); }
