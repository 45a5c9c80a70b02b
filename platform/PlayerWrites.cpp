#include "platform/PlayerWrites.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include "engine/Workers.h"
#include "platform/UnconfirmedFile.h"

namespace {
constexpr double kRetrySeconds = 5;
}

// Never destroyed: workers may still use it while the process ends.
PlayerWrites& PlayerWrites::get()
{
    static PlayerWrites* const writes = new PlayerWrites;
    return *writes;
}

void PlayerWrites::clearInstance()
{
    const std::lock_guard lock(get().m_lock);
    get().m_queues.clear();
}

void PlayerWrites::save(const std::string& player, const std::vector<std::string>& names, Send send)
{
    add(player, Write {.names = names, .send = std::move(send)});
}

void PlayerWrites::add(const std::string& player, std::function<void()> write)
{
    add(player, Write {.send = [write = std::move(write)](const Values&, bool) {
        write();
        return true;
    }});
}

void PlayerWrites::add(const std::string& player, Write write)
{
    const std::lock_guard lock(m_lock);
    Queue& queue = m_queues[player];
    if (!write.names.empty())
        for (auto* waiting : {&queue.added, &queue.ready, &queue.refused})
            std::erase_if(*waiting, [&](const Write& older) { return older.names == write.names; });
    queue.added.push_back(std::move(write));
    if (!std::exchange(m_isFrameEndPosted, true))
        post([this] { endFrame(); });
}

void PlayerWrites::endFrame()
{
    UnconfirmedFile::get().keepFrame();
    const std::lock_guard lock(m_lock);
    m_isFrameEndPosted = false;
    for (auto& [player, queue] : m_queues) {
        std::ranges::move(std::exchange(queue.added, {}), std::back_inserter(queue.ready));
        startSending(player);
    }
}

void PlayerWrites::setLook(const std::string& player, Look look)
{
    const std::lock_guard lock(m_lock);
    m_queues[player].look = std::move(look);
}

void PlayerWrites::lookFirst(const std::string& player)
{
    const std::lock_guard lock(m_lock);
    Queue& queue = m_queues[player];
    queue.needsLook = true;
    queue.ready.push_back({.send = [](const Values&, bool) { return true; }}); // Else the look would wait for a write.
    startSending(player);
}

void PlayerWrites::forgetValues(const std::string& player)
{
    const std::lock_guard lock(m_lock);
    Queue& queue = m_queues[player];
    for (auto* writes : {&queue.added, &queue.ready, &queue.refused})
        std::erase_if(*writes, [](const Write& write) { return !write.names.empty(); });
}

void PlayerWrites::startSending(const std::string& player)
{
    Queue& queue = m_queues[player];
    const bool isNeeded = !queue.ready.empty() || m_waiting.contains(player); // Its end wakes them.
    if (queue.isSending || queue.pauses > 0 || !isNeeded)
        return;
    queue.isSending = true;
    startThread("player's writes", [this, player] { sendAll(player); });
}

void PlayerWrites::sendAll(const std::string& player)
{
    std::unique_lock lock(m_lock);
    Queue& queue = m_queues[player];
    while (queue.pauses == 0 && !queue.ready.empty()) {
        if (queue.look && queue.needsLook) {
            look(queue, lock);
            continue;
        }
        Write write = std::move(queue.ready.front());
        queue.ready.pop_front();
        lock.unlock();
        const bool isAccepted = send(player, write);
        lock.lock();
        if (!isAccepted)
            keepRefused(queue, std::move(write));
    }
    queue.isSending = false;
    retryLater(player);
    m_hasChanged.notify_all();
    if (queue.isEmpty()) // There is always one of us at work.
        m_hasChanged.wait(lock, [&] { return !m_waiting.contains(player); });
}

void PlayerWrites::look(Queue& queue, std::unique_lock<std::mutex>& lock)
{
    queue.needsLook = false; // Unless another reason comes meanwhile.
    const Look look = queue.look;
    lock.unlock();
    const bool hasSeen = look();
    lock.lock();
    if (hasSeen)
        return;
    queue.needsLook = true;
    std::ranges::move(std::exchange(queue.ready, {}), std::back_inserter(queue.refused));
}

bool PlayerWrites::send(const std::string& player, const Write& write)
{
    UnconfirmedFile& file = UnconfirmedFile::get();
    Values values;
    for (const std::string& name : write.names)
        values[name] = file.send(player, name);
    file.write(); // Else a new start would take what has arrived for another device's work.
    const bool isRetry = std::ranges::any_of(values, [](const auto& value) { return value.second.isRepeated; });
    const bool isAccepted = write.send(values, isRetry);
    for (const std::string& name : write.names)
        file.answered(player, name, isAccepted);
    file.write();
    return isAccepted;
}

void PlayerWrites::keepRefused(Queue& queue, Write write)
{
    queue.needsLook = true;
    const auto isSame = [&](const Write& newer) { return newer.names == write.names; };
    if (std::ranges::none_of(queue.added, isSame) && std::ranges::none_of(queue.ready, isSame))
        queue.refused.push_back(std::move(write));
}

void PlayerWrites::retryLater(const std::string& player)
{
    Queue& queue = m_queues[player];
    if (queue.refused.empty() || std::exchange(queue.isRetrying, true))
        return;
    startThread("refused writes", [this, player] {
        sleepFor(kRetrySeconds);
        const std::lock_guard lock(m_lock);
        Queue& waiting = m_queues[player];
        waiting.isRetrying = false;
        waiting.needsLook = true;
        std::ranges::move(std::exchange(waiting.refused, {}), std::inserter(waiting.ready, waiting.ready.begin()));
        startSending(player);
    });
}

std::shared_ptr<PlayerWrites::Pause> PlayerWrites::pause(const std::string& player)
{
    PlayerWrites& writes = get();
    std::unique_lock lock(writes.m_lock);
    Queue& queue = writes.m_queues[player];
    const auto entry = writes.m_waiting.insert(player);
    if (!queue.isEmpty()) { // Resting without anybody at work would look like the end of all work.
        const Resting resting;
        writes.m_hasChanged.wait(lock, [&] { return queue.isEmpty(); });
    }
    ++queue.pauses;
    writes.m_waiting.erase(entry);
    writes.m_hasChanged.notify_all();
    return std::make_shared<Pause>(player);
}

std::shared_ptr<PlayerWrites::Pause> PlayerWrites::pauseAfterLook(const std::string& player)
{
    const std::lock_guard lock(get().m_lock);
    ++get().m_queues[player].pauses;
    return std::make_shared<Pause>(player);
}

PlayerWrites::Pause::~Pause()
{
    PlayerWrites& writes = get();
    const std::lock_guard lock(writes.m_lock);
    --writes.m_queues[m_player].pauses;
    writes.startSending(m_player);
}
