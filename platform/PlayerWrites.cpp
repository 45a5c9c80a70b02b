#include "platform/PlayerWrites.h"

#include <utility>

#include "engine/Workers.h"

// Never destroyed: workers may still use it while the process ends.
PlayerWrites& PlayerWrites::get()
{
    static PlayerWrites* const writes = new PlayerWrites;
    return *writes;
}

void PlayerWrites::add(const std::string& uuid, std::function<void()> write)
{
    add(uuid, Write {.kind = {}, .send = std::move(write)});
}

void PlayerWrites::addLatest(const std::string& uuid, const std::string& kind, std::function<void()> write)
{
    add(uuid, Write {.kind = kind, .send = std::move(write)});
}

void PlayerWrites::add(const std::string& uuid, Write write)
{
    const std::lock_guard lock(m_lock);
    const auto [found, isNew] = m_queues.try_emplace(uuid);
    auto& queue = found->second;
    if (!write.kind.empty())
        std::erase_if(queue, [&](const Write& waiting) { return waiting.kind == write.kind; });
    queue.push_back(std::move(write));
    if (isNew)
        startThread("player's writes", [this, uuid] { sendAll(uuid); });
}

void PlayerWrites::sendAll(const std::string& uuid)
{
    std::unique_lock lock(m_lock);
    auto& queue = m_queues[uuid];
    while (!queue.empty()) {
        const Write write = std::move(queue.front());
        queue.pop_front();
        lock.unlock();
        write.send();
        lock.lock();
    }
    m_queues.erase(uuid);
    m_hasChanged.notify_all();
    m_hasChanged.wait(lock, [&] { return !m_waiting.contains(uuid); }); // There is always one of us at work.
}

void PlayerWrites::waitUntilWritten(const std::string& uuid)
{
    std::unique_lock lock(m_lock);
    const auto entry = m_waiting.insert(uuid);
    if (m_queues.contains(uuid)) { // Resting without anybody at work would look like the end of all work.
        const Resting resting;
        m_hasChanged.wait(lock, [&] { return !m_queues.contains(uuid); });
    }
    m_waiting.erase(entry);
    m_hasChanged.notify_all();
}
