#include "slot/SuperSequence.h"

#include <algorithm>

#include "engine/Log.h"
#include "engine/Particles.h"
#include "engine/Sprite.h"
#include "rules/ReelStripSet.h"
#include "rules/SeededRNG.h"
#include "rules/SlotConfigData.h"
#include "rules/SpecKeys.h"
#include "rules/SymbolSet.h"

namespace {
constexpr const char* kBurst = "SymbolBurst";
constexpr Vec2 kBurstPlace {960, 540.04f};
constexpr const char* kColumnParts[] = {"_d", "_c", "_b", "_a"};

int drawUpTo(SeededRNG& random, int most) { return static_cast<int>(random.randMod(static_cast<uint32_t>(most) + 1)); }
}

void SuperSequence::load(const SpecKeys& keys, const std::string& runKey, Chances chances)
{
    m_runName = runKey;
    m_longestRun = keys.integer(("." + runKey).c_str());
    m_symbols = keys.texts(".superSequenceSymbols");
    m_burstFile = keys.text(".symbolBurstPList");
    if (chances == Chances::Weighted)
        m_weights = keys.integers(".superSequenceSymbolWeights");
    m_weightTotal = keys.integer(".superWeightTotal");
    m_longestRuns = keys.integers(("." + runKey + "List").c_str());
    if (isValid())
        return;
    log(LogLevel::Error, "", "Missing symbols for superSequence, aborting");
    m_symbols.clear();
}

bool SuperSequence::isValid() const
{
    const auto isNegative = [](int number) { return number < 0; };
    const bool hasWeights = m_weights.empty() || (m_weightTotal > 0 && m_weights.size() >= m_symbols.size());
    return !m_symbols.empty() && hasWeights && m_longestRun >= 0
        && std::none_of(m_weights.begin(), m_weights.end(), isNegative)
        && std::none_of(m_longestRuns.begin(), m_longestRuns.end(), isNegative);
}

std::optional<std::string> SuperSequence::drawSymbol(SeededRNG& random, SingleSymbol single)
{
    if (m_symbols.empty())
        return {};
    size_t chosen = 0;
    if (m_symbols.size() > 1 || single == SingleSymbol::Drawn) {
        if (m_weights.empty()) {
            chosen = random.randMod(static_cast<uint32_t>(m_symbols.size()));
        } else {
            int left = static_cast<int>(random.randMod(static_cast<uint32_t>(m_weightTotal)));
            while (chosen < m_symbols.size() && left >= m_weights[chosen])
                left -= m_weights[chosen++];
            if (chosen == m_symbols.size())
                chosen = 0;
        }
    }
    if (chosen < m_longestRuns.size())
        m_longestRun = m_longestRuns[chosen];
    return m_symbols[chosen];
}

std::shared_ptr<ReelStripSet> SuperSequence::extend(const ReelStripSet& strips, int reels,
    const std::optional<std::string>& symbol, const std::vector<std::string>& columnSymbols, SeededRNG& random) const
{
    const bool isColumn
        = symbol && std::find(columnSymbols.begin(), columnSymbols.end(), *symbol) != columnSymbols.end();
    const auto extended = ReelStripSet::create();
    for (int reel = 0; reel < reels; ++reel) {
        const auto& listed = strips.getStrip(reel);
        if (!listed)
            continue;
        const auto strip = listed->copy();
        int length = symbol ? drawUpTo(random, m_longestRun) : 0;
        if (length > 0 && isColumn) {
            length = std::min(4 * drawUpTo(random, m_longestRun / 4), m_longestRun);
            log("%s: %i", m_runName.c_str(), length);
        }
        for (int i = 0; i < length; ++i)
            strip->addSymbol(isColumn ? *symbol + kColumnParts[i % 4] : *symbol);
        extended->addStrip(reel, strip);
    }
    return extended;
}

void SuperSequence::showBurst(
    const std::shared_ptr<Node>& background, const std::string& symbol, const SlotConfigData& look) const
{
    hideBurst(background);
    const auto burst = m_burstFile.empty() || !background ? nullptr : Particles::create(m_burstFile);
    if (!burst)
        return;
    if (const auto picture = look.getSymbolSet()->getSymbolSprite(symbol))
        burst->setFrame(picture->frame());
    burst->setName(kBurst);
    burst->setPosition(kBurstPlace);
    background->addChild(burst, 1);
}

void SuperSequence::hideBurst(const std::shared_ptr<Node>& background)
{
    if (const auto burst = background ? background->getChildByName(kBurst) : nullptr)
        burst->removeFromParent();
}
