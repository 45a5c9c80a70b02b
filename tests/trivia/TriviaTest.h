#pragma once

#include <gmock/gmock.h>

#include "engine/Director.h"
#include "engine/Random.h"
#include "popups/PopupTest.h"
#include "rules/SlotResultSet.h"
#include "shell/GameApplication.h"
#include "slot/SlotBaseScene.h"
#include "support/TestLog.h"
#include "trivia/Questions.h"

// Coral Drift, with plays that the test chooses.
class ChosenSlot : public SlotBaseScene {
public:
    static std::shared_ptr<ChosenSlot> create(const std::string& surpriseFile = "")
    {
        return createVariant<ChosenSlot>(
            "CoralDrift", "CoralDrift", specificationOf("CoralDrift").filename(), surpriseFile);
    }
    std::shared_ptr<SlotResultSet> evaluatePlay(uint32_t, const SlotConfigData& spec) override
    {
        return SlotBaseScene::evaluatePlay(m_chosenSeed, spec);
    }
    // Its win, as far as it is known before the question. A play without a bonus wins nothing here.
    int64_t choosePlay(const std::string& bonus)
    {
        for (m_chosenSeed = 0; m_chosenSeed < 5000; ++m_chosenSeed) {
            const auto result = evaluatePlay(0, getSCD());
            const bonusevent* const event = result->getFirstBonusEvent(0);
            if (event ? event->templateName == bonus : bonus.empty() && result->getTotalWin() == 0)
                return result->getTotalWin();
        }
        ADD_FAILURE() << "no play brings " << bonus;
        return 0;
    }
    bool isIdle() const { return m_spinState.current() == static_cast<uint32_t>(SlotSpinState::Idle); }
    SlotResultSet& result() const { return *m_result; }

private:
    uint32_t m_chosenSeed = 0;
};

// The question of the day, from its welcome to the way back. The right answer is always A here.
class TriviaTest : public PopupTest {
protected:
    TriviaTest()
    {
        setRandomBits([] { return 0u; });
        data.addEconomyData(1, 100, 1, 0, 0, 0, 100, 0);
        data.configureForLevel(1);
    }
    ~TriviaTest() override
    {
        setRandomBits(nullptr);
        setRandomReal(nullptr);
    }

    void spin(const std::shared_ptr<ChosenSlot>& slot)
    {
        if (sceneOnStage() != slot)
            Director::get().runScene(slot);
        EXPECT_TRUE(stage.runUntil([&] { return slot->isIdle() && stage.canTap("button_spin"); }));
        stage.tap("button_spin");
        stage.run(1);
    }

    void openAsVIP() // Who can win the big wheel.
    {
        loadQuestions();
        data.loadVIP();
        data.setVIPLevel(1);
        data.setHavePrizeWheel(true);
        data.setPrizeInventoryCount("PrizeWheel", 3);
        GameApplication::transitionToSceneNamed("QoD");
    }

    void answer(const std::vector<const char*>& buttons)
    {
        for (const char* button : buttons) {
            EXPECT_TRUE(stage.runUntil([&] { return stage.text("label_d") != " " && stage.canTap(button); }, 30));
            stage.tap(button);
        }
    }

    // What it has paid by the time the player is back.
    int64_t play(const std::vector<const char*>& buttons)
    {
        const int64_t before = data.getCredits();
        GameApplication::transitionToSceneNamed("QoD");
        answer(buttons);
        EXPECT_TRUE(stage.runUntil([&] { return data.getCredits() != before; }, 40));
        stage.run(5);
        EXPECT_THAT(takeLog(), testing::Contains("Unknown Lobby Template: []")); // There is none to go back to.
        return data.getCredits() - before;
    }
};
