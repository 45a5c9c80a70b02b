/*
 * Fills the mystery symbol and mystery reel fields from a slot's keys, one loader for each kind,
 * with no check between values. Neither loader reads what the other sets, so their order is free.
 */
#include "rules/MysteryData.h"

#include "rules/SpecKeys.h"

void MysteryData::loadMysterySymbols(const SpecKeys& keys)
{
    mysterySymbols = keys.symbols(".mysterySymbols");
    mysteryBackground = keys.text(".mysteryBackground");
    mysterySymbolCount = keys.integer(".mysterySymbolCount");
    // Only a number above 0 asks for order here, while mysteryReelsSymbolsSequence below takes
    // anything but 0, so -1 means off here and on there.
    mysterySequence = keys.integer(".mysterySequence") > 0;
    mysteryMB = keys.integer(".mysteryMB");
    mysterySymbolsRangeMax = keys.integers(".mysterySymbolsRangeMax");
    mysterySymbolsRangeMin = keys.integers(".mysterySymbolsRangeMin");
    mysterySymbolDelay = keys.real(".mysterySymbolDelay");
    mysteryReelDelay = keys.real(".mysteryReelDelay");
}

void MysteryData::loadMysteryReels(const SpecKeys& keys)
{
    mysteryReelsMB = keys.integer(".mysteryReelsMB");
    mysteryStrips = keys.strips(".mysteryStrips");
    mysteryReelsWeights = keys.integers(".mysteryReelsWeights");
    mysteryReelsEffect = keys.text(".mysteryReelsEffect");
    mysteryReelsSymbols = keys.symbols(".mysteryReelsSymbols");
    mysteryReelsSymbolWeights = keys.integers(".mysteryReelsSymbolWeights");
    mysteryReelsSymbolsSequence = keys.integer(".mysteryReelsSymbolsSequence") != 0;
}
