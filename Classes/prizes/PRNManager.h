#pragma once

#include <memory>
#include <optional>
#include <string>

#include "base/StateTimer.h"
#include "prizes/Prize.h"

class GP_Working;
class PrizeOrder;

enum class PRNState {
    Init,
    Start,
    Working,
    Profile,
    SpendBells, // After the next two: only a prize that is recorded costs something.
    AddPlayer,
    SavePrize,
    ShowThankYou,
    Cleanup,
    Done,
};

// Who collects a prize in person, as typed.
struct PrizePlayer {
    std::string firstName {};
    std::string lastName {};
    std::string clubID {}; // May be empty.
    std::string month {};
    std::string day {};
    std::string year {};
};

// The order for a prize that is handed over in person. Takes one step a frame and outlives the store, the scene and a
// new start: a prize that is recorded has to be paid.
class PRNManager : public std::enable_shared_from_this<PRNManager> {
public:
    static std::shared_ptr<PRNManager> create(const Prize& prize, const PrizePlayer& player);
    ~PRNManager();

    void startOrder();
    void update();

private:
    PRNManager(Prize prize, PrizePlayer player);
    void enter(PRNState state); // The work of a state's first frame.
    void wait(PRNState state); // That of the later ones.
    void waitForFlag(const char* flag, const char* failure, PRNState next);
    void fail(); // Costs nothing.
    bool dataGood() const;
    void saveProfile() const;
    void addPlayer();
    void savePrize() const;
    void showWorking();
    void dismissWorking();

    Prize m_prize;
    PrizePlayer m_player;
    std::shared_ptr<PrizeOrder> m_order; // Null while another order is under way.
    std::string m_uuid; // Who orders, and pays.
    std::weak_ptr<GP_Working> m_working;
    PRNState m_state = PRNState::Init;
    std::optional<PRNState> m_next = PRNState::Init; // From the next frame on.
    StateTimer m_timer;
};
