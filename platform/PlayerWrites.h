#pragma once

#include <condition_variable>
#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <set>
#include <string>
#include <vector>

#include "platform/ValueHistory.h"

// Sends each player's changes to the cloud one after another, each after the frame in which it was added: the file of
// what is unconfirmed has it then. From any thread.
class PlayerWrites {
public:
    using Values = std::map<std::string, ValueHistory::Write>; // By name.
    static PlayerWrites& get();
    static void clearInstance(); // For tests, while nothing is on its way. What waits is forgotten.

    // Sends the newest of these values, which UnconfirmedFile knows. Takes the place of a waiting write of the same
    // ones. `send` answers whether the cloud has accepted them; if not, they are tried again every five seconds.
    using Send = std::function<bool(const Values& values, bool isRetry)>;
    void save(const std::string& player, const std::vector<std::string>& names, Send send);
    void add(const std::string& player, std::function<void()> write); // Once, whatever comes of it.
    void endFrame(); // Starts what was added. By itself with the next frame; on the engine thread.

    // After a refusal, and when told, another device may have changed the player's row: nothing more of his is sent
    // before `look` has seen it. It answers whether it could.
    using Look = std::function<bool()>;
    void setLook(const std::string& player, Look look);
    void lookFirst(const std::string& player);
    void forgetValues(const std::string& player); // For who compares them with their rows anew.

    // Held by who reads a player's row until it is applied: nothing of his is on its way meanwhile.
    class Pause {
    public:
        explicit Pause(std::string player) // For those below, which have counted it.
            : m_player(std::move(player))
        {
        }
        ~Pause();
        Pause(const Pause&) = delete;
        Pause& operator=(const Pause&) = delete;

    private:
        std::string m_player;
    };
    // Waits for what is on its way. Not on the engine thread.
    static std::shared_ptr<Pause> pause(const std::string& player);
    static std::shared_ptr<Pause> pauseAfterLook(const std::string& player); // Only for who looks first.

private:
    struct Write {
        std::vector<std::string> names {};
        Send send {};
    };
    struct Queue {
        std::deque<Write> added {}; // In this frame.
        std::deque<Write> ready {};
        std::deque<Write> refused {};
        Look look {};
        bool isSending = false;
        bool isRetrying = false;
        bool needsLook = false;
        int pauses = 0;
        bool isEmpty() const { return added.empty() && ready.empty() && !isSending; }
    };

    PlayerWrites() = default;
    void add(const std::string& player, Write write);
    void startSending(const std::string& player); // These four are called under the lock.
    void retryLater(const std::string& player);
    void keepRefused(Queue& queue, Write write);
    void look(Queue& queue, std::unique_lock<std::mutex>& lock);
    void sendAll(const std::string& player);
    static bool send(const std::string& player, const Write& write);

    std::mutex m_lock;
    std::condition_variable m_hasChanged;
    std::map<std::string, Queue> m_queues; // By player.
    std::multiset<std::string> m_waiting; // Players whose queues are waited for.
    bool m_isFrameEndPosted = false;
};
