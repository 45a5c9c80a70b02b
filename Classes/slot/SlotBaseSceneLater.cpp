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
void SlotBaseScene::clearMysterySymbols(const SlotConfigData&) { }
void SlotBaseScene::clearReplicatorSymbols(const SlotConfigData&) { }
bool SlotBaseScene::swapMysteryReels(const SlotResultSet&, int, const SlotConfigData&) { return false; }
void SlotBaseScene::showMysteryReelsEffect(const SlotResultSet&, int, const SlotConfigData&) { }
void SlotBaseScene::reloadBurstingSymbols(const SlotConfigData&) { }
void SlotBaseScene::swapToBursting(const SlotResultSet&, int) { }
void SlotBaseScene::showBurstingWilds(const SlotResultSet&, int, const SlotConfigData&) { }
void SlotBaseScene::animateReplicator(const SlotResultSet&, int, const SlotConfigData&) { }
void SlotBaseScene::endReplicatorAnimation(const SlotResultSet&, int, const SlotConfigData&) { }
void SlotBaseScene::showReplicatedWilds(const SlotResultSet&, int, const SlotConfigData&) { }
bool SlotBaseScene::checkMysterySymbols(const SlotResultSet&, int, const SlotConfigData&) { return false; }
