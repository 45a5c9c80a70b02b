#pragma once

#include "slot/SlotBaseScene.h"
#include "slot/SuperSequence.h"

// A slot whose strips end, in every paid spin, in long runs of one symbol.
class SlotSuperSequencesScene : public SlotBaseScene {
public:
    static std::shared_ptr<SlotBaseScene> creates(
        const std::string& slot, const std::string& folder, const std::string& specFile, const std::string& configFile)
    {
        return createVariant<SlotSuperSequencesScene>(slot, folder, specFile, configFile);
    }

    bool loadSpecData(const std::string& prefix) override;
    std::shared_ptr<SlotResultSet> evaluatePlay(uint32_t seed, const SlotConfigData& spec) override;
    bool state_idle(bool entered) override;

    virtual std::shared_ptr<ReelStripSet> getSuperSequencedStrips(SeededRNG& random, const SlotConfigData& spec);
    virtual void showSymbolBurst(const std::string& symbol);
    virtual void hideSymbolBurst();

private:
    SuperSequence m_superSequence;
};
