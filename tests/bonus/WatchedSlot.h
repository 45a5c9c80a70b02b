#pragma once

#include <fstream>
#include <iterator>

#include <rapidjson/pointer.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

#include "engine/Random.h"
#include "platform/PlatformLink.h"
#include "rules/SlotResultSet.h"
#include "slot/ReelGroupNode.h"
#include "slot/SeenSymbol.h"
#include "slot/SlotBaseScene.h"
#include "support/Content.h"

// A title that plays what the test chooses, and notes what its reels show when they have landed.
class WatchedSlot : public SlotBaseScene {
public:
    static std::shared_ptr<WatchedSlot> create(const std::string& title, const std::string& specification = "")
    {
        return createVariant<WatchedSlot>(
            title, title, specification.empty() ? specificationOf(title).filename().string() : specification, "");
    }

    // The first play from the chosen seed on that is wanted.
    std::shared_ptr<SlotResultSet> evaluatePlay(uint32_t, const SlotConfigData& spec) override
    {
        for (const uint32_t last = chosenSeed + kMostPlays;; ++chosenSeed) {
            seedRandom(chosenSeed); // Stamps come from the system's source.
            auto result = SlotBaseScene::evaluatePlay(chosenSeed, spec);
            if (!isWanted || isWanted(*result) || chosenSeed == last)
                return result;
        }
    }
    void requestTrivia(SlotResultSet&, int, const std::string&, bool) override { }
    bool state_spin_start(bool entered) override
    {
        m_isSpinAwaited = true;
        return SlotBaseScene::state_spin_start(entered);
    }
    void bonusSpinStart() override { m_isSpinAwaited = true; }
    void update(float seconds) override
    {
        SlotBaseScene::update(seconds);
        const auto own = m_currentBonus ? m_currentBonus->getReelGroup() : nullptr; // A few bring their own reels.
        const auto group = own ? own : getReelGroup();
        const bool wasSpinning = std::exchange(m_isSpinning, !group->reelsAreStopped());
        if (m_isSpinning || !wasSpinning || (!std::exchange(m_isSpinAwaited, false) && group == getReelGroup()))
            return;
        shown.emplace_back();
        for (const auto& reel : group->getReels())
            for (int row = 0; row < reel->getRowCount(); ++row)
                shown.back() += (looksAtTiles && m_currentBonus ? seenSymbol(*reel, row)
                                                                : reel->getActiveSymbolAtRow(row)->getSymbol())
                                    .text()
                    + " ";
    }
    bool isIdle() const { return m_spinState.current() == static_cast<uint32_t>(SlotSpinState::Idle); }
    bool isPaying() const { return m_spinState.current() == static_cast<uint32_t>(SlotSpinState::FinalRollup); }
    const SlotResultSet& result() const { return *m_result; }

    static constexpr uint32_t kMostPlays = 10'000;
    uint32_t chosenSeed = 0;
    std::function<bool(SlotResultSet&)> isWanted;
    std::vector<std::string> shown;
    bool looksAtTiles = false; // Also, in a bonus.

private:
    bool m_isSpinAwaited = false; // Stamped reels turn once more; that is no spin.
    bool m_isSpinning = false;
};

// The visible symbols of each stop with reels, in the order that they should be shown.
inline std::vector<std::string> windowsOf(const SlotResultSet& result)
{
    std::vector<std::string> windows;
    for (int stop = 0; stop <= result.getStopIndex(); ++stop) {
        if (result.getStopSymbols(stop, 0).empty())
            continue;
        windows.emplace_back();
        for (int reel = 0; reel < result.getReelColumns(stop); ++reel) {
            const SymbolNames window = result.getStopSymbols(stop, reel);
            for (size_t row = 1; row + 1 < window.size(); ++row)
                windows.back() += window[row].text() + " ";
        }
    }
    return windows;
}

// Members that a title has only here, each with its value or the path of the member to copy.
using Changes = std::vector<std::pair<const char*, const char*>>;

// The name of the title's specification with the changes.
inline std::string changedSpecification(const std::string& title, const Changes& changes)
{
    std::ifstream file(specificationOf(title));
    rapidjson::Document spec;
    spec.Parse(std::string(std::istreambuf_iterator<char>(file), {}).c_str());
    for (const auto& [path, value] : changes) {
        rapidjson::Document member(&spec.GetAllocator());
        if (*value == '/')
            member.CopyFrom(*rapidjson::Pointer(value).Get(spec), spec.GetAllocator());
        else
            member.Parse(value);
        rapidjson::Pointer(path).Set(spec, member);
    }
    rapidjson::StringBuffer text;
    rapidjson::Writer writer(text);
    spec.Accept(writer);
    std::ofstream(PlatformLink::getFilesPath() + "/lumevale/Specs/Changed.json") << text.GetString();
    return "Changed.json";
}
