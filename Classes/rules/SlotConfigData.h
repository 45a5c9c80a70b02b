#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "rules/BetData.h"
#include "rules/FeatureData.h"
#include "rules/MysteryData.h"
#include "rules/Override_Data.h"
#include "rules/PresentationData.h"
#include "rules/ReelData.h"

class ConfigManager;
class PaylineSet;
class PaytableSet;
class SeededRNG;
class SymbolSet;
struct trigger_t;

// What makes a title: its specification, as read under one prefix. The base game reads "basegame"; each bonus reads the
// same file under its template's name. Read once, then left as it is.
class SlotConfigData : public BetData,
                       public ReelData,
                       public MysteryData,
                       public FeatureData,
                       public PresentationData {
public:
    SlotConfigData();
    // False when the specification could not be read, or has something else where a number belongs. Absent keys are no
    // failure.
    bool loadConfigData(const std::string& gameFolder, const ConfigManager& spec, const std::string& keyPrefix,
        const std::string& slotName);

    bool hasPlayableReels() const; // Tells what is wrong with them.
    bool isFaultless(const SpecKeys& read) const; // Tells what is no number.

    const std::shared_ptr<PaylineSet>& getPaylineSet() const { return m_paylineSet; }
    const std::shared_ptr<PaytableSet>& getPaytableSet() const { return m_paytableSet; }
    const std::shared_ptr<SymbolSet>& getSymbolSet() const { return m_symbolSet; }
    // The strips of one play. With a generator, a title with expanding stacks draws them anew.
    std::shared_ptr<ReelStripSet> getStripSet(SeededRNG* random = nullptr) const;

    std::string gameFolder;
    std::string slotName;
    std::string keyPrefix;

    bool countAllTriggers = false; // Each trigger symbol counts, not each reel that shows one.

    int symbolWidth = 0;
    int symbolHeight = 0;
    std::string sceneFile;
    int Progressives = 0;
    std::string wildMarker;
    std::string wild2xMarker;
    std::vector<std::string> columnAnimationSymbols;
    std::vector<std::string> columnSymbols;
    std::string wheelData;
    std::string wheelStart;
    std::string paylineBoxFile;

    // The triggers' hyperspin settings, by reel.
    std::map<int, float> hyperSpinTimeByReel;
    std::map<int, int> hyperSpinVelocityByReel;
    std::map<int, std::string> hyperSpinEffectByReel;

    std::map<std::string, Override_Data> overrides;

private:
    void loadGeneralData(const ConfigManager& spec, const SpecKeys& keys);
    void loadPaylines(const SpecKeys& keys);
    void loadSymbolSet(const SpecKeys& keys);
    void loadPaytable(const SpecKeys& keys);
    void loadTriggers(const SpecKeys& keys);
    void loadOverrides(const SpecKeys& keys);
    bool reportFault(const std::string& fault) const; // False.
    std::string findReelFault() const; // Empty when there is none.
    std::string findStripFault(const ReelStripSet& strips, const char* name, const SymbolNames& placeholders) const;
    std::string findRuleFault() const;
    std::string findTriggerFault(const trigger_t& trigger) const;
    std::shared_ptr<ReelStripSet> getExpandedStrips(SeededRNG& random) const;

    std::shared_ptr<PaylineSet> m_paylineSet;
    std::shared_ptr<PaytableSet> m_paytableSet;
    std::shared_ptr<SymbolSet> m_symbolSet;
    std::shared_ptr<ReelStripSet> m_reelStripSet;
    SymbolNames m_symbolNames; // All that the specification lists.
    std::vector<std::string> m_bonusNames; // The same.
};
