#pragma once

#include <cstdint>
#include <string>
#include <vector>

class ConfigManager;
class SeededRNG;

// What the guesses of a question pay: rows of which one is drawn for each question, by weight.
class TriviaPays {
public:
    void load(const ConfigManager& config, const std::string& prefix, const std::string& suffix);
    int drawRow(SeededRNG& random) const; // Always takes one output.
    int64_t pay(int row, int wrongGuesses) const; // For each bet multiple. A short row pays its last on.

private:
    int drawWeighted(uint32_t drawn, uint32_t total) const;

    std::vector<std::vector<int>> m_rows;
    std::vector<int> m_weights;
};
