#pragma once

#include <memory>
#include <string>

#include "shell/ConfigManager.h"
#include "slot/SlotBaseScene.h"

// A slot of which only the rules are played, bonuses included: nothing is on stage, and the bet is the test's.
template <class Scene> class RulesSceneOf : public Scene {
public:
    explicit RulesSceneOf(const std::string& specification, const std::string& slot = "Test")
    {
        const auto spec = std::make_shared<ConfigManager>();
        m_isReady = spec->loadConfigString(specification) && this->loadRules(slot, spec) && this->loadBonusTemplates();
    }

    int getBetMultiple() const override { return betMultiple; }
    void requestTrivia(SlotResultSet&, int, const std::string&, bool) override { }
    bool isReady() const { return m_isReady; }

    std::shared_ptr<SlotResultSet> play(uint32_t seed) { return this->evaluatePlay(seed, this->getSCD()); }

    int betMultiple = 1;

private:
    bool m_isReady = false;
};
using RulesScene = RulesSceneOf<SlotBaseScene>;
