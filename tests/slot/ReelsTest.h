#pragma once

#include <gtest/gtest.h>

#include "rules/SmallTitle.h"
#include "slot/ReelGroupNode.h"
#include "slot/ReelStripNode.h"
#include "slot/ReelSymbol.h"
#include "support/RulesScene.h"
#include "support/Stage.h"

// The reels of a small title, driven as a slot scene drives them.
class ReelsTest : public testing::Test {
protected:
    // A layout as the title's file would make it: 5 reels of 3 rows of 100 x 100, the window's middle at (960, 540).
    static std::shared_ptr<Node> layout(const std::vector<std::string>& leftOut = {})
    {
        const auto root = Node::create();
        const auto add = [&](const std::string& name, Vec2 position, Size size) {
            if (std::ranges::find(leftOut, name) != leftOut.end())
                return;
            const auto node = Node::create();
            node->setName(name);
            node->setAnchor({0.5F, 0.5F});
            node->setPosition(position);
            node->setContentSize(size);
            root->addChild(node);
        };
        for (const char* frame : {"reel_frame", "frame_bonus"})
            add(frame, {960, 540}, {600, 400});
        for (int reel = 0; reel < 5; ++reel)
            add("reel" + std::to_string(reel + 1), {760 + static_cast<float>(reel) * 100, 540}, {100, 300});
        return root;
    }

    static std::string title(const std::string& keys = "")
    {
        return smallTitle(keys + R"(
            "reels": ["reel1", "reel2", "reel3", "reel4", "reel5"], "reelFrame": "frame_bonus", "useStencil": 1,
            "symbolWidth": 100, "symbolHeight": 100, "reelDelay": 0.1, "reelTargetVelocity": 2000,
            "reelAcceleration": 9000, "reelWindupVelocity": -400, "reelReturnDivisor": 6.0,)");
    }

    // Keys given first win over those above.
    void open(const std::string& keys = "", const std::shared_ptr<Node>& root = layout())
    {
        spec = std::make_shared<ConfigManager>();
        ASSERT_TRUE(spec->loadConfigString(title(keys)));
        scene = std::make_unique<RulesScene>(title(keys));
        reels = ReelGroupNode::create(root, scene->getSCD(), spec);
        if (reels)
            stage.scene()->addChild(reels);
    }

    void run(float seconds)
    {
        for (float time = 0; time < seconds; time += Driver::kFrame) {
            stage.step();
            reels->update(Driver::kFrame);
        }
    }

    // Starts the reels and has the outcome ready.
    void spin(uint32_t seed)
    {
        reels->stopWinCycle();
        reels->clearResults();
        reels->startSpin(0, scene->getSCD());
        result = scene->play(seed);
        reels->setResults(result.get());
        reels->setHyperspins(*result, 0);
        reels->setReelstrips(*result->getReelStripSet(0));
    }

    void stopAll()
    {
        for (int reel = 0; reel < static_cast<int>(reels->getReels().size()); ++reel)
            reels->StopReel(reel, 0);
    }

    bool land(float atMostSeconds = 2)
    {
        for (float time = 0; time < atMostSeconds && !reels->reelsAreStopped(); time += Driver::kFrame)
            run(Driver::kFrame);
        return reels->reelsAreStopped();
    }

    // The whole window as the reels show it, in the rules' order: also the hidden rows.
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
    std::shared_ptr<ConfigManager> spec;
    std::unique_ptr<RulesScene> scene;
    std::unique_ptr<SlotResultSet> result;
    std::shared_ptr<ReelGroupNode> reels;
};

inline void PrintTo(SymbolName name, std::ostream* stream) { *stream << name.text(); }
