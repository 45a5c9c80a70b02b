/*
 * Copies the base game, wild replicator and bursting symbol settings out of a slot's keys into
 * plain fields. SlotConfigData::loadConfigData runs the three loaders on the same keys, and none
 * of them checks one value against another. The switches follow different rules, so a spec value
 * other than 0 or 1 matters: 2 turns basicSticky on but leaves FJS off, and -1 turns on
 * useExpandingStacks alone.
 */
#include "rules/FeatureData.h"

#include "rules/SpecKeys.h"

void FeatureData::loadBaseFeatures(const SpecKeys& keys)
{
    baseMB = keys.integer(".baseMB");
    pMB1 = keys.integer(".pMB1");
    pMB2 = keys.integer(".pMB2");
    pMB3 = keys.integer(".pMB3");
    FJS = keys.integer(".FJS") == 1;
    // The three lists are taken as they come; their lengths are not compared here.
    FJSStops = keys.integers(".FJSStops");
    FJSWagers = keys.integers(".FJSWagers");
    FJSMB = keys.numbers(".FJSMB");
    nudgeSymbols = keys.symbols(".nudgeSymbols");
    nudgeAll = keys.symbols(".nudgeAll");
    basicSticky = keys.integer(".basicSticky") > 0;
    pauseStickyAnim = keys.integer(".pauseStickyAnim") > 0;
    prescribedSticky = keys.integer(".prescribedSticky");
    randomSticky = keys.integer(".randomSticky");
    stickyWildAnimation = keys.text(".stickyWildAnimation");

    useExpandingStacks = keys.integer(".useExpandingStacks") != 0;
    // With the switch off these keys are not read, and the three fields keep what they held, empty
    // on a new object.
    if (useExpandingStacks) {
        expandingStackEndCap = keys.text(".expandingStackEndCap");
        expandingStackSelection = keys.symbols(".expandingStackSelection");
        expandingStackMax = keys.integers(".expandingStackMax");
    }
}

void FeatureData::loadWildReplicator(const SpecKeys& keys)
{
    wildReplicator = keys.integer(".wildReplicator") > 0;
    replicateMin = keys.integer(".replicateMin");
    replicateMax = keys.integer(".replicateMax");
    replicateSymbol = keys.text(".replicateSymbol");
    replicateParticle = keys.text(".replicateParticle");
    replicatorAnimLength = keys.number(".replicatorAnimLength");
    replicatorTriggerSound = keys.text(".replicatorTriggerSound");
    replicatorSymbolSound = keys.text(".replicatorSymbolSound");
}

void FeatureData::loadBurstingSymbols(const SpecKeys& keys)
{
    burstingMB = keys.integer(".burstingMB");
    burstingSymbols = keys.integer(".burstingSymbols") > 0;
    burstingSymbolSet = keys.symbols(".burstingSymbolSet");
    burstingTo = keys.text(".burstingTo");
    burstTriggerSound = keys.text(".burstTriggerSound");
    burstSymbolSound = keys.text(".burstSymbolSound");
    burstRevealDelay = keys.real(".burstRevealDelay");
}
