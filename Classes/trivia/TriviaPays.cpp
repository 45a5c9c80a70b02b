#include "trivia/TriviaPays.h"

#include <algorithm>
#include <numeric>

#include "base/ConfigManager.h"
#include "engine/Log.h"
#include "rules/SeededRNG.h"

void TriviaPays::load(const ConfigManager& config, const std::string& prefix, const std::string& suffix)
{
    const std::string key = prefix + ".triviaPays" + suffix;
    m_rows.clear();
    for (const std::string& row : config.getKeys(key))
        m_rows.push_back(config.getIntArray(key + "." + row));
    m_weights = config.getIntArray(prefix + ".triviaWeights" + suffix);
}

int TriviaPays::drawRow(SeededRNG& random) const
{
    const uint32_t drawn = random.rand_u32();
    if (m_rows.empty())
        return 0;
    const int total = std::accumulate(m_weights.begin(), m_weights.end(), 0);
    if (m_rows.size() == m_weights.size() && total > 0) {
        log("Weighted Trivia");
        return drawWeighted(drawn, static_cast<uint32_t>(total));
    }
    log("Payline count does not match weight count in config file");
    return static_cast<int>(drawn % m_rows.size());
}

int TriviaPays::drawWeighted(uint32_t drawn, uint32_t total) const
{
    int left = static_cast<int>(drawn % total);
    for (size_t row = 0; row < m_weights.size(); ++row) {
        if (m_weights[row] > left)
            return static_cast<int>(row);
        left -= m_weights[row];
    }
    return 0;
}

int64_t TriviaPays::pay(int row, int wrongGuesses) const
{
    if (row < 0 || row >= static_cast<int>(m_rows.size()) || m_rows[row].empty())
        return 0;
    const auto& pays = m_rows[row];
    return pays[std::min(static_cast<size_t>(wrongGuesses), pays.size() - 1)];
}
