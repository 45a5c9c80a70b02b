#pragma once

#include <memory>
#include <string>

#include "base/ConfigManager.h"
#include "rules/SlotResultSet.h"
#include "slot/SlotBaseScene.h"
#include "trivia/TriviaPays.h"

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

    // With the prizes of its questions, as for a player who knows everything.
    std::shared_ptr<SlotResultSet> evaluatePlay(uint32_t seed, const SlotConfigData& spec) override
    {
        auto result = Scene::evaluatePlay(seed, spec);
        for (int stop = 1; stop <= result->getStopIndex(); ++stop)
            for (const windata& win : result->getWins(stop))
                if (win.kind == WinKind::Trivia) {
                    TriviaPays pays;
                    pays.load(*this->m_spec, "trivia", "");
                    result->setTotalWin(result->getTotalWin() + pays.pay(win.payline, 0) * getBetMultiple());
                }
        return result;
    }

    std::shared_ptr<SlotResultSet> play(uint32_t seed) { return this->evaluatePlay(seed, this->getSCD()); }

    int betMultiple = 1;

private:
    bool m_isReady = false;
};
using RulesScene = RulesSceneOf<SlotBaseScene>;
