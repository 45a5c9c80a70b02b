#pragma once

#include <memory>
#include <string>

#include "shell/ConfigManager.h"
#include "slot/SlotBaseScene.h"

// A slot of which only the rules are played, bonuses included: nothing is on stage, and the bet is the test's.
class RulesScene : public SlotBaseScene {
public:
    explicit RulesScene(const std::string& specification, const std::string& slot = "Test")
    {
        const auto spec = std::make_shared<ConfigManager>();
        m_isReady = spec->loadConfigString(specification) && loadRules(slot, spec) && loadBonusTemplates();
    }

    int getBetMultiple() const override { return betMultiple; }
    void requestTrivia(SlotResultSet&, int, const std::string&, bool) override { }
    bool isReady() const { return m_isReady; }

    std::shared_ptr<SlotResultSet> play(uint32_t seed) { return evaluatePlay(seed, getSCD()); }

    int betMultiple = 1;

private:
    bool m_isReady = false;
};
