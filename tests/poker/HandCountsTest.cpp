#include "poker/HandCounts.h"

#include <sstream>
#include <string>

#include <gtest/gtest.h>

namespace {
// Such as "As Kd 10h 2c W": a W is wild.
HandCounts hand(const std::string& cards)
{
    HandCounts counts;
    std::istringstream words(cards);
    for (std::string card; words >> card;) {
        const char suit = card.back();
        card.pop_back();
        const auto court = std::string("JQK").find(card);
        if (suit == 'W')
            counts.addWildCard();
        else if (card == "A")
            counts.addCard({1, 14}, static_cast<int>(std::string("cdhs").find(suit)));
        else
            counts.addCard({court == std::string::npos ? std::stoi(card) : 11 + static_cast<int>(court)},
                static_cast<int>(std::string("cdhs").find(suit)));
    }
    return counts;
}
}

TEST(HandCountsTest, NamesTheHandsThatAreEasyToGetWrong)
{
    using Hand = HandCounts;
    const struct {
        const char* cards;
        bool (Hand::*combination)() const;
        bool isHeld;
    } cases[] = {
        {"Ac 2d 3h 4s 5c", &Hand::straight, true},
        {"10c Jd Qh Ks Ac", &Hand::straight, true},
        {"Qc Kd Ah 2s 3c", &Hand::straight, false},
        {"10s Js Qs Ks As", &Hand::naturalroyalflush, true},
        {"10s Js W Ks As", &Hand::naturalroyalflush, false},
        {"10s Js W Ks As", &Hand::wildroyalflush, true},
        {"9s 10s Js Qs Ks", &Hand::royalFlush, false},
        {"2s 5s 9s Ks W", &Hand::flush, true},
        {"2s 5s 9s Kd W", &Hand::flush, false},
        {"Ac Ad Ah As 7c", &Hand::twoPair, false},
        {"Ac Ad Ah As 7c", &Hand::pay4acesw24, false},
        {"Ac Ad Ah As 3c", &Hand::pay4acesw24, true},
        {"Ac Ad Ah As 3c", &Hand::pay424wace4, false},
        {"3c 3d 3h 3s Ac", &Hand::pay424wace4, true},
        {"Kc Kd Kh 5s 5c", &Hand::fullHouse, true},
        {"Kc Kd Kh Ks 5c", &Hand::fullHouse, false},
        {"Kc Kd 5h 5s W", &Hand::fullHouse, true},
        {"10c 10d 4h 5s 6c", &Hand::jacksOrBetter, false},
        {"9c 7d 4h W W", &Hand::jacksOrBetter, true},
        {"2c 2d 2h 2s Ac", &Hand::fourDWAce, true},
        {"2c 2d 2h 2s Kc", &Hand::fourDWAce, false},
        {"W W W W Ac", &Hand::fourDeuces, true},
        {"Jc Jd Jh Js Kc", &Hand::pay4jacksqa, true},
        {"Qc Qd Qh Qs Jc", &Hand::pay4qawja, true},
        {"Qc Qd Qh Qs 9c", &Hand::pay4qawja, false},
        {"Ac Ad W W W", &Hand::fiveAces, true},
        {"5c 5d 5h 5s W", &Hand::five6King, false},
    };
    int number = 0;
    for (const auto& [cards, combination, isHeld] : cases)
        EXPECT_EQ((hand(cards).*combination)(), isHeld) << "case " << ++number << ": " << cards;
}
