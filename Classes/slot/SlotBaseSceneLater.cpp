// Not built yet. Whoever writes one of these deletes it here.
#include "slot/SlotBaseScene.h"

void SlotBaseScene::startIdleMode() { }
void SlotBaseScene::endIdleMode() { }
void SlotBaseScene::configureEasterEgg() { }
void SlotBaseScene::runEasterEgg() { }
void SlotBaseScene::generateBubble(int, int, float) { }
void SlotBaseScene::generateBalloon(int, int, float) { }
void SlotBaseScene::generateFallingEgg(int, int, float) { }
void SlotBaseScene::generateTumbleweed(int, int, int) { }
void SlotBaseScene::resetBubble() { }
void SlotBaseScene::resetCoinBurst() { }
void SlotBaseScene::showHelp() { }
