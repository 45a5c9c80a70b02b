#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

// What the VIP programme adds to one store product.
struct VIPProduct {
    std::string bonus {};
    std::vector<int> coinPackageBonus {}; // Extra coins in percent, by tier.
    int purchaseAward = 0; // VIP points for buying it.
};

// The VIP programme. Lists "by tier" have one entry for each tier; tier 0 is no member.
struct VIPData {
    std::vector<std::string> tiers {};
    std::vector<std::string> benefits {};
    std::vector<std::string> colors {}; // By tier: "HUE" or eight hex digits.
    std::vector<int64_t> qodBonus {}; // By tier, percent.
    std::vector<int64_t> rarezeBonus {}; // By tier, percent.
    std::vector<int> trophyCollectBonus {}; // By tier.
    std::vector<bool> vipMondays {}; // By tier, as the next four.
    std::vector<double> lobbyBonusPercent {};
    std::vector<bool> triviaStats {};
    std::vector<bool> triviaEliminator {};
    std::vector<bool> mysteryGifts {};
    std::vector<int> pointsRequired {}; // By tier: points from the very start at which it begins.
    std::map<std::string, VIPProduct> products {}; // By product id.
    std::map<std::string, int> lowestCoinBonus {}; // By tier name, over all products; none for tier 0.
    std::map<std::string, int> highestCoinBonus {};
    std::vector<int> levelPoints {}; // By player level.
    int levelMax = 0; // The last level listed there.
    int maxIncrement = 0; // Points for each level above it.
    bool rarezeEnabled = false;
    std::string emailTemplate {};
    std::string emailSource {};
    std::string emailSubject {};
};
