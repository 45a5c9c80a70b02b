#pragma once

#include <gtest/gtest.h>

#include "engine/Audio.h"
#include "engine/TestFolder.h"
#include "rules/SmallTitle.h"
#include "slot/ReelGroupNode.h"
#include "slot/ReelStripNode.h"
#include "slot/ReelSymbol.h"
#include "support/RulesScene.h"
#include "support/Stage.h"

// A scene that has reels, and plays as it is told.
class ReelsScene : public RulesScene {
public:
    using RulesScene::RulesScene;
    void show(std::shared_ptr<ReelGroupNode> reels) { m_reelGroup = std::move(reels); }
    SlotResultSet& hold(std::shared_ptr<SlotResultSet> result)
    {
        m_result = std::move(result);
        return *m_result;
    }
};

// The reels of a small title, driven as a slot scene drives them: 5 reels of 3 rows of 100 x 100 round (960, 540).
class ReelsTest : public testing::Test {
protected:
    ReelsTest()
    {
        for (const char* symbol : {"A", "B", "C", "D", "E", "R", "T", "W", "box"})
            folder.picture(std::string(symbol) + ".png", 100, 100, Color4 {});
        Audio::get().setStartListener([this](const Audio::Started& sound) { heard.push_back(sound.file); });
    }
    ~ReelsTest() override { Audio::get().setStartListener(nullptr); }

    // As the title's file would make it.
    static std::shared_ptr<Node> layout(const std::string& leftOut = "")
    {
        const auto root = Node::create();
        const auto add = [&](const std::string& name, Vec2 position, Size size) {
            const auto node = Node::create();
            node->setName(name);
            node->setAnchor({0.5F, 0.5F});
            node->setPosition(position);
            node->setContentSize(size);
            if (name != leftOut)
                root->addChild(node);
        };
        add("reel_frame", {960, 540}, {600, 400});
        add("frame_bonus", {960, 540}, {600, 400});
        for (int reel = 0; reel < 5; ++reel)
            add("reel" + std::to_string(reel + 1), {760 + static_cast<float>(reel) * 100, 540}, {100, 300});
        return root;
    }

    // Of a key given twice the first counts.
    static std::string title(const std::string& keys = "")
    {
        return smallTitle(keys + R"(
            "reels": ["reel1", "reel2", "reel3", "reel4", "reel5"], "reelFrame": "frame_bonus", "useStencil": 1,
            "symbolWidth": 100, "symbolHeight": 100, "symbolSheet": "", "paylineBoxFile": "box.png", "symbols": {
                "A": "A.png", "B": "B.png", "C": "C.png", "D": "D.png", "E": "E.png", "R": "R.png", "T": "T.png",
                "W": "W.png"},
            "reelDelay": 0.1, "reelTargetVelocity": 2000, "reelAcceleration": 9000, "reelWindupVelocity": -400,
            "reelReturnDivisor": 6.0, "paylineTime": 1.0, "paylineDelay": 0.5, "paylineSetDelay": 2.0,)");
    }

    void open(const std::string& keys = "", const std::shared_ptr<Node>& root = layout())
    {
        if (scene)
            scene->removeFromParent();
        spec = std::make_shared<ConfigManager>();
        ASSERT_TRUE(spec->loadConfigString(title(keys)));
        scene = std::make_shared<ReelsScene>(title(keys));
        reels = ReelGroupNode::create(root, scene->getSCD(), spec);
        if (!reels)
            return;
        stage.scene()->addChild(scene);
        scene->addChild(reels);
        scene->show(reels);
    }

    void run(float seconds)
    {
        for (float time = 0; time < seconds; time += Driver::kFrame) {
            stage.step();
            reels->update(Driver::kFrame);
        }
    }

    void spin(std::shared_ptr<SlotResultSet> outcome)
    {
        reels->stopWinCycle();
        reels->clearResults();
        reels->startSpin(0, scene->getSCD());
        result = &scene->hold(std::move(outcome));
        reels->setResults(result);
        reels->setHyperspins(*result, 0);
        reels->setReelstrips(*result->getReelStripSet(0));
    }
    void spin(uint32_t seed) { spin(scene->play(seed)); }

    bool land(float atMostSeconds = 2)
    {
        for (float time = 0; time < atMostSeconds && !reels->reelsAreStopped(); time += Driver::kFrame)
            run(Driver::kFrame);
        return reels->reelsAreStopped();
    }

    // Shows a spin that rests on these stops.
    void rest(const std::vector<int>& stops)
    {
        auto outcome = scene->play(1);
        outcome->addStops(0, stops);
        outcome->addWins(0, {}, 0);
        spin(std::move(outcome));
        run(0.5F);
        for (int reel = 0; reel < 5; ++reel)
            reels->StopReel(reel, 0);
        ASSERT_TRUE(land());
    }

    // The window as the reels show it, in the rules' order: with the hidden rows.
    SymbolNames shown() const
    {
        SymbolNames symbols;
        for (const auto& reel : reels->getReels())
            for (int row = -1; row <= reel->getRowCount(); ++row) {
                const auto symbol = reel->getActiveSymbolAtRow(row);
                symbols.push_back(symbol ? symbol->getSymbol() : SymbolName());
            }
        return symbols;
    }

    Stage stage;
    TestFolder folder;
    std::vector<std::string> heard; // Files.
    std::shared_ptr<ConfigManager> spec;
    std::shared_ptr<ReelsScene> scene;
    SlotResultSet* result = nullptr;
    std::shared_ptr<ReelGroupNode> reels;
};

inline void PrintTo(SymbolName name, std::ostream* stream) { *stream << name.text(); }
