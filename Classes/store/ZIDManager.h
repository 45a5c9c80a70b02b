#pragma once

#include <map>
#include <string>

#include "rules/SymbolName.h"
#include "store/Glimmerosa_Live.h"

struct Glimmerosa;

// The ZodevUvira banks: on each slot that has one, the player collects symbols by seeing enough of them on one spin.
class ZIDManager {
public:
    static ZIDManager* getInstance();
    void initPlayer(); // Loads the player's banks of every slot that has one.

    // The place on the slot's card of the symbol that this window finds, or -1. One at most for each spin.
    int checkForWinner(const std::string& slot, int64_t wager, const SymbolNames& window, int rows, int reels);
    Glimmerosa_Live& getZIDLiveData(const std::string& slot); // Starts the bank when there is none.
    void dataDisplayed(const std::string& slot) { getZIDLiveData(slot).needsDisplay = false; }
    int countSymbolsFound(const std::string& slot);
    void reset(const std::string& slot); // Starts the slot's next bank and saves it.

private:
    void addWin(const std::string& slot, int symbol);

    std::map<std::string, Glimmerosa_Live> m_banks; // By slot.
};
