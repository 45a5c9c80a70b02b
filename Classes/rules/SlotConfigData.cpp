/*
 * Loads a slot's rules, looks and sounds from its spec into one object. loadConfigData wraps the
 * spec and the key prefix in a SpecKeys and hands it to the loaders, its own and those of the rule
 * structs; isFaultless on the same keys then decides the result. The loaders share the object's
 * fields, so their order counts: general and reel data come before the symbol set, and the pay
 * table before the triggers. Load an object once, since symbol names are appended and earlier
 * paylines and overrides are not cleared.
 */
#include "rules/SlotConfigData.h"

#include <algorithm>

#include "base/ConfigManager.h"
#include "platform/PlatformLink.h"
#include "rules/PaylineSet.h"
#include "rules/PaytableSet.h"
#include "rules/ReelStripSet.h"
#include "rules/SpecKeys.h"
#include "rules/SymbolSet.h"

// The sets exist from the start, so the pointers are not null even when loadConfigData refuses the
// spec.
SlotConfigData::SlotConfigData()
    : m_paylineSet(PaylineSet::create())
    , m_paytableSet(PaytableSet::create())
    , m_symbolSet(SymbolSet::create(false))
    , m_reelStripSet(ReelStripSet::create())
{
}

bool SlotConfigData::loadConfigData(
    const std::string& gameFolder, const ConfigManager& spec, const std::string& keyPrefix, const std::string& slotName)
{
    // A spec that is not ready leaves the object untouched.
    if (spec.getStatus() != ConfigStatus::Ready)
        return false;
    this->gameFolder = gameFolder;
    this->keyPrefix = keyPrefix;
    this->slotName = slotName;

    const SpecKeys keys(spec, keyPrefix);
    // Must run before loadSymbolSet, which tests the columnSymbols read here.
    loadGeneralData(spec, keys);
    loadBets(spec, keys, slotName);
    loadBaseFeatures(keys);
    loadReelData(keys);
    loadPaylines(keys);
    loadAnimations(keys);
    loadSymbolSet(keys); // Needs the animations and the reel data.
    m_reelStripSet = keys.strips(".strips");
    // Replaces the whole set, so triggers added earlier would be lost.
    loadPaytable(keys);
    loadTriggers(keys); // Into the pay table.
    loadSounds(keys);
    loadFontNames(keys);
    loadMessages(keys);
    loadMysterySymbols(keys);
    loadMysteryReels(keys);
    loadWildReplicator(keys);
    loadOverrides(keys);
    loadBurstingSymbols(keys);
    // Asked last, after the loaders have gone through the same keys; on false the fields stay
    // filled.
    return isFaultless(keys);
}

void SlotConfigData::loadGeneralData(const ConfigManager& spec, const SpecKeys& keys)
{
    sceneFile = keys.text(".sceneFile");
    Progressives = keys.integer(".Progressives");
    wildMarker = keys.text(".wildMarker");
    wild2xMarker = keys.text(".wild2xMarker");
    columnAnimationSymbols = keys.texts(".columnAnimationSymbols");
    columnSymbols = keys.texts(".columnSymbols");
    wheelData = keys.text(".wheelData");
    wheelStart = keys.text(".wheelStart");
    paylineBoxFile = keys.text(".paylineBoxFile");
    // The slot's own file wins; otherwise the key without the slot's prefix serves as a shared
    // default.
    if (paylineBoxFile.empty())
        paylineBoxFile = spec.getString("paylineBoxFile");
    countAllTriggers = keys.integer(".countAllTriggers") != 0;
    // Read from the spec itself, so the list is the same whatever the slot's prefix.
    m_bonusNames = spec.getStringArray("bonuses");
}

void SlotConfigData::loadPaylines(const SpecKeys& keys)
{
    int number = 0;
    // Lines are numbered 0, 1, 2 and so on in the order that members gives; their names are not
    // kept.
    for (const std::string& name : keys.members(".paylines"))
        m_paylineSet->addPayline(number++, keys.under(".paylines", name).integers(""));
}

void SlotConfigData::loadSymbolSet(const SpecKeys& keys)
{
    symbolWidth = keys.integer(".symbolWidth");
    symbolHeight = keys.integer(".symbolHeight");
    // Created anew, as only now is it known whether the title has a symbol sheet.
    m_symbolSet = SymbolSet::create(hasSymbolSheet());
    m_symbolSet->setSymbolSize({static_cast<float>(symbolWidth), static_cast<float>(symbolHeight)});
    if (!columnSymbols.empty())
        m_symbolSet->setPixelExact();
    for (const std::string& name : keys.members(".symbols")) {
        const bool isAnimated = std::ranges::find(animations, name) != animations.end();
        m_symbolSet->addSymbol(name, keys.under(".symbols", name).text(""), isAnimated);
        m_symbolNames.push_back(name);
    }
}

void SlotConfigData::loadPaytable(const SpecKeys& keys)
{
    m_paytableSet = PaytableSet::create();
    for (const std::string& combination : keys.members(".paytable"))
        m_paytableSet->addPaytable(combination, keys.under(".paytable", combination).integers(""));
    m_paytableSet->setWildExceptions(keys.symbols(".wildexceptions"));
    m_paytableSet->setWild(keys.symbols(".wild"));
}

void SlotConfigData::loadTriggers(const SpecKeys& keys)
{
    for (const std::string& symbol : keys.members(".triggers")) {
        const SpecKeys own = keys.under(".triggers", symbol);
        // A winType of 0 becomes WinKind::Bonus in the trigger.
        const int winType = own.integer(".winType");
        // The initialisers must stay in the order in which trigger_t declares its members, or the
        // code does not compile.
        const trigger_t trigger {
            .symbol = symbol,
            .keySymbols = own.symbols(".keySymbols"),
            .keyTemplates = own.texts(".keyTemplates"),
            .bonusTemplate = own.text(".bonusTemplate"),
            .symbolCount = own.integer(".symbolCount"),
            .triggerOnly = own.integer(".triggerOnly"),
            .paytable = own.integers(".paytable"),
            .winType = winType ? winType : static_cast<int>(WinKind::Bonus),
            .hyperSpinReels = own.integers(".hyperSpinReels"),
            .hyperSpinEffect = own.text(".hyperSpinEffect"),
            .hyperSpinVelocity = own.integer(".hyperSpinVelocity"),
            .hyperSpinTime = own.real(".hyperSpinTime"),
            .sounds = own.sounds(".sounds"),
        };
        // The flags go by reel: {0, 0, 1} sets reel 2 alone. When two triggers flag the same reel,
        // the later one's time, velocity and effect replace the earlier one's.
        for (int reel = 0; reel < static_cast<int>(trigger.hyperSpinReels.size()); ++reel) {
            if (!trigger.hyperSpinReels[reel])
                continue;
            hyperSpinTimeByReel[reel] = trigger.hyperSpinTime;
            hyperSpinVelocityByReel[reel] = trigger.hyperSpinVelocity;
            hyperSpinEffectByReel[reel] = trigger.hyperSpinEffect;
        }
        m_paytableSet->addTrigger(trigger);
    }
}

void SlotConfigData::loadOverrides(const SpecKeys& keys)
{
    for (const std::string& name : keys.members(".override")) {
        const SpecKeys own = keys.under(".override", name);
        const std::string onceOnlyKey = own.text(".onceOnlyKey");
        // Checked once, at loading: an override that has had its turn is left out, while one whose
        // synced value rises later stays in this object.
        if (!onceOnlyKey.empty() && PlatformLink::getSyncIntForKey(onceOnlyKey) > 0)
            continue;
        overrides[name] = {
            .condition = own.text(".condition"),
            .conditionValue = own.integer(".conditionValue"),
            .conditionString = own.text(".conditionString"),
            .onceOnlyKey = onceOnlyKey,
            .reelStopOverride = own.integer(".reelStopOverride") > 0,
            .stops = own.integers(".stops"),
            .mysteryReelOverride = own.integer(".mysteryReelOverride") > 0,
            .mysteryReelCount = own.integer(".mysteryReelCount"),
            .mysteryReelSymbols = own.symbols(".mysteryReelSymbols"),
            .mysteryReelSelection = own.integers(".mysteryReelSelection"),
        };
    }
}
