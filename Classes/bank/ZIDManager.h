#pragma once

#include <map>
#include <string>
#include <vector>

#include "bank/Glimmerosa_Live.h"
#include "base/StateTimer.h"
#include "base/StateVariable.h"
#include "rules/SymbolName.h"

struct Glimmerosa;

enum class ZIDState : uint32_t {
    Start,
    Init,
    RequestLoad,
    WaitLoad,
    Idle, // Saves what has changed.
    CheckQueue,
    PushQueue,
    ConfirmQueue,
    Test,
};

// The ZodevUvira banks: on each slot that has one, the player collects symbols by seeing enough of them on one spin.
// From the first symbol on every spin lowers what the bank pays, down to its floor. The last symbol wins the bank; it
// then waits, untouched, until its popup pays it and starts the next one.
class ZIDManager {
public:
    static ZIDManager* getInstance();
    static Glimmerosa_Live newBank(const std::string& slot);
    void initPlayer(); // Loads the player's banks of every slot that has one.
    void update(float seconds);
    void saveChanges(); // At once.

    void spinEvent(const std::string& slot, int64_t wager); // Before the reels stop.
    // The place on the slot's card of the symbol that this window finds, or -1. One at most for each spin.
    int checkForWinner(const std::string& slot, int64_t wager, const SymbolNames& window, int rows, int reels);
    Glimmerosa_Live& getZIDLiveData(const std::string& slot); // Starts the bank when there is none.
    void receivedZIDLiveData(const Glimmerosa_Live& state, const std::string& slot); // As the cloud holds it.
    void keepStartedBank(const std::string& slot) { m_awaited.erase(slot); } // The cloud holds none.
    void dataDisplayed(const std::string& slot) { getZIDLiveData(slot).needsDisplay = false; }
    int countSymbolsFound(const std::string& slot);
    bool isWon(const std::string& slot);
    void reset(const std::string& slot); // Starts the slot's next bank and saves it.

    // Plays the bank's arithmetic without a slot and logs it. The bank starts anew before and after.
    void testMath(const std::string& slot, int64_t wager, int spins);

private:
    void stateEngine();
    bool state_zid_start(bool) { return false; }
    bool state_zid_init(bool) { return false; }
    bool state_zid_request_load(bool) { return false; }
    bool state_zid_wait_load(bool) { return false; }
    bool state_zid_idle(bool entered);
    bool state_zid_check_queue(bool) { return false; }
    bool state_zid_push_queue(bool) { return false; }
    bool state_zid_confirm_queue(bool) { return false; }
    bool state_zid_test(bool entered);

    void loadData(const std::string& slot);
    void saveData(const std::string& slot);
    bool needsSave(const std::string& slot);
    void addSpin(const std::string& slot, int64_t wager);
    void updateMeters(const std::string& slot);
    double findZone(const Glimmerosa& settings, Glimmerosa_Live& bank, int& zone) const; // Answers its decay factor.
    static double calcZ(double wager, const std::vector<double>& values, const std::vector<int>& tiers);
    void addWin(const std::string& slot, int symbol);
    void addPlayed(const std::string& slot, const Glimmerosa_Live& played);
    static void awardWinner(const std::string& slot);

    std::map<std::string, Glimmerosa_Live> m_banks; // By slot.
    std::map<std::string, bool> m_awaited; // Slots whose bank is still on its way, and whether a reset has ended it.
    std::string m_player; // Whose banks these are.
    StateVariable m_state;
    StateTimer m_saveTimer;
    bool m_isScheduled = false;

    struct Test {
        std::string slot {};
        int64_t wager = 0;
        int spins = 0;
        int lastZone = 0;
        std::map<int, double> meterBySpin {};
        std::map<int, int> zoneBySpin {};
    };
    Test m_test;
};
