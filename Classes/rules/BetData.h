#pragma once

#include <cstdint>
#include <string>
#include <vector>

class ConfigManager;
class SpecKeys;

// The bets that a title takes, and what it offers from which bet on.
struct BetData {
    std::vector<int> betMultiples {}; // The same for all prefixes, rising.
    bool validBetMultiple(int multiple) const;
    bool mayBet(int multiple) const; // One of these, within the player's limit.
    int getFirstBetMultiple() const;
    int getBetMultipleMax() const;
    int getNextBetMultiple(int multiple) const; // Within the player's limit, as the next.
    int getPrevBetMultiple(int multiple) const;

    // The smallest bet for a feature, 0 without it: a multiple for the Tessmoor trivia, wagers for the bank and the
    // jackpot.
    int eligibleTsm = 0;
    int eligibleZID = 0;
    int eligiblePJB = 0;
    bool isEnabledTsm() const { return eligibleTsm > 0; }
    bool isEligibleTsm(int multiple) const { return eligibleTsm != 0 && multiple >= eligibleTsm; }
    bool isEnabledZID() const { return eligibleZID > 0; }
    bool isEligibleZID(int64_t wager) const { return eligibleZID != 0 && wager >= eligibleZID; }
    bool isEnabledPJB() const { return eligiblePJB > 0; }
    bool isEligiblePJB(int64_t wager) const { return eligiblePJB != 0 && wager >= eligiblePJB; }
    std::string tsmDatabase {};

protected:
    void loadBets(const ConfigManager& spec, const SpecKeys& keys, const std::string& slotName);
};
