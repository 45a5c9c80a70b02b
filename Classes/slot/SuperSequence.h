#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

class Node;
class ReelStripSet;
class SeededRNG;
class SlotConfigData;
class SpecKeys;

// Strips that end in a long run of one drawn symbol, and the cloud of that symbol that announces it.
class SuperSequence {
public:
    enum class SingleSymbol { Drawn, Taken }; // Whether a choice of one costs a draw.

    enum class Chances { Weighted, Equal }; // Equal ones also without weights.

    // `runKey` is the key of the longest run. A specification that can't be drawn from plays plain strips.
    void load(const SpecKeys& keys, const std::string& runKey, Chances chances = Chances::Weighted);
    std::optional<std::string> drawSymbol(SeededRNG& random, SingleSymbol single);
    // Copies of the strips, each with a run of its own length. A column symbol comes in its four parts.
    std::shared_ptr<ReelStripSet> extend(const ReelStripSet& strips, int reels,
        const std::optional<std::string>& symbol, const std::vector<std::string>& columnSymbols,
        SeededRNG& random) const;

    // In the middle of the background, which may be null. One at a time.
    void showBurst(
        const std::shared_ptr<Node>& background, const std::string& symbol, const SlotConfigData& look) const;
    static void hideBurst(const std::shared_ptr<Node>& background);

private:
    bool isValid() const;

    std::string m_runName;
    std::vector<std::string> m_symbols;
    std::vector<int> m_weights; // By symbol; empty for equal chances.
    int m_weightTotal = 0;
    int m_longestRun = 0;
    std::vector<int> m_longestRuns; // By symbol; one without an entry keeps the last one's.
    std::string m_burstFile;
};
