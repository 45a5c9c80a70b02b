#include "minigames/PickPrizes.h"

#include <algorithm>
#include <optional>

#include "engine/Log.h"
#include "engine/Random.h"
#include "player/DataManager.h"
#include "rules/SeededRNG.h"
#include "rules/SpecKeys.h"

namespace {
std::optional<PickAwardType> typeOf(const PickPrize& prize)
{
    if (prize.pickAward >= 1)
        return PickAwardType::Picks;
    if (prize.spinAward >= 1)
        return PickAwardType::Spins;
    if (prize.coinAward >= 1)
        return PickAwardType::Coins;
    if (!prize.bonusAward.empty())
        return PickAwardType::Bonus;
    if (prize.stopAward >= 1)
        return PickAwardType::Stop;
    if (prize.allAward >= 1)
        return PickAwardType::All;
    if (!prize.bonusParameters.empty())
        return PickAwardType::Parameters;
    return {};
}

std::optional<PickPrize> readPrize(const SpecKeys& keys)
{
    PickPrize prize {.spinAward = keys.integer(".spinAward"),
        .pickAward = keys.integer(".pickAward"),
        .coinAward = keys.integer(".coinAward"),
        .bonusAward = keys.text(".bonus"),
        .bonusParameters = keys.texts(".bonusParameters"),
        .stopAward = keys.integer(".stop"),
        .allAward = keys.integer(".all"),
        .hitMusic = keys.text(".hitMusic"),
        .weight = std::max(keys.integer(".weight"), 0),
        .spriteName = keys.text(".awardSpriteName"),
        .animation = keys.text(".awardSpriteAnimation"),
        .isRequired = keys.integer(".required") == 1};
    const auto type = typeOf(prize);
    if (!type) {
        log(LogLevel::Error, "", "PickAward::init:Error: Invalid award.");
        return {};
    }
    prize.type = *type;
    return prize;
}
}

int64_t PickPrize::coins() const
{
    return int64_t {coinAward} * std::max(DataManager::getInstance()->getBetMultiple(), 1); // 0 before the first bet.
}

bool PickPrizes::load(const SpecKeys& keys)
{
    m_boxCount = keys.integer(".boxCount");
    m_startingPicks = std::max(keys.integer(".startingPicks"), 1);
    m_isLimited = keys.integer(".pickLimit") != 0;
    m_prizes.clear();
    m_totalWeight = 0;
    int required = 0;
    for (const std::string& name : keys.members(".prizes")) {
        const auto prize = readPrize(keys.under(".prizes", name));
        if (!prize)
            return false;
        m_prizes.push_back(*prize);
        if (prize->isRequired)
            ++required;
        else
            m_totalWeight += prize->weight;
    }
    if (m_boxCount > 0 && (required >= m_boxCount || m_totalWeight > 0))
        return true;
    log(LogLevel::Error, "", "pick %s: no boxes, or too few prizes for %d", keys.prefix().c_str(), m_boxCount);
    return false;
}

std::vector<int> PickPrizes::drawSequence(SeededRNG& random) const
{
    std::vector<int> sequence;
    std::vector<bool> isUsed(m_prizes.size());
    int left = 0; // Prizes that a limited draw may still take.
    for (int i = 0; i < count(); ++i) {
        if (m_prizes[i].isRequired)
            sequence.push_back(i);
        else if (m_prizes[i].weight > 0)
            ++left;
    }
    while (static_cast<int>(sequence.size()) < m_boxCount) {
        const uint32_t target = random.rand_u32() % static_cast<uint32_t>(m_totalWeight);
        uint32_t sum = 0;
        int drawn = 0;
        for (;; ++drawn) {
            if (!m_prizes[drawn].isRequired)
                sum += m_prizes[drawn].weight;
            if (target < sum)
                break;
        }
        if (m_isLimited && isUsed[drawn] && left > 0)
            continue;
        if (!isUsed[drawn])
            --left;
        isUsed[drawn] = true;
        sequence.push_back(drawn);
    }
    shufflePicks(sequence);
    return sequence;
}

uint32_t drawPickShuffle(uint32_t below)
{
    static SeededRNG generator(randomBits());
    return generator.randMod(below);
}
