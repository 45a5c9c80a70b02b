#pragma once

#include <condition_variable>
#include <cstdint>
#include <deque>
#include <functional>
#include <map>
#include <mutex>
#include <set>
#include <string>

// Sends each player's changes to the cloud one after another, so that an older balance never lands after a newer one.
// From any thread.
class PlayerWrites {
public:
    static PlayerWrites& get();

    void add(const std::string& uuid, std::function<void()> write);
    // Takes the place of a waiting one of the same kind: for writes that carry everything the older one did.
    void addLatest(const std::string& uuid, const std::string& kind, std::function<void()> write);
    void waitUntilWritten(const std::string& uuid); // Not on the engine thread.

private:
    struct Write {
        std::string kind {};
        std::function<void()> send {};
    };

    PlayerWrites() = default;
    void add(const std::string& uuid, Write write);
    void sendAll(const std::string& uuid);

    std::mutex m_lock;
    std::condition_variable m_hasChanged;
    std::map<std::string, std::deque<Write>> m_queues; // By player; one that exists has a worker.
    std::multiset<std::string> m_waiting; // Players whose queues are waited for.
};
