#pragma once

#include <cstdint>
#include <memory>
#include <string>

struct Prize;

// An order for a prize that takes its time. There is one at most: the same bells must not buy two prizes. It is under
// way for as long as somebody holds it.
class PrizeOrder {
public:
    static std::shared_ptr<PrizeOrder> begin(); // Null while another is under way.
    // Whether the player can redeem a prize at this price now. What has no price can't be had.
    static bool canPay(int64_t bells);

    // Takes the bells and has the prize sent to the address in the player's profile. Thanks once that is certain; else
    // the bells come back. Outlives every scene. False, after an error popup, when it can't begin.
    static bool ship(const Prize& prize);
    static void shipped(const std::string& uuid, int64_t bells, bool hasSucceeded); // The answer.
    // For whoever ordered: another player may have signed in since, or the same one may be signing in again.
    static void changeBells(const std::string& uuid, int64_t change);

    // Thanks for a prize, or regrets. Between two scenes the next one shows it.
    static void showResult(bool hasSucceeded);
};
