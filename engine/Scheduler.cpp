#include "engine/Scheduler.h"

#include <algorithm>

#include "engine/Node.h"

Scheduler& Scheduler::get()
{
    static Scheduler scheduler;
    return scheduler;
}

void Scheduler::insert(std::vector<Entry>& entries, Entry entry)
{
    const auto isAfter = [](int priority, const Entry& other) { return priority < other.priority; };
    const auto place = std::upper_bound(entries.begin(), entries.end(), entry.priority, isAfter);
    entries.insert(place, std::move(entry));
}

void Scheduler::add(Node& node, int priority)
{
    if (node.m_isScheduled)
        return;
    node.m_isScheduled = true;
    insert(m_isUpdating ? m_added : m_entries,
        {priority, m_frame, std::static_pointer_cast<Node>(node.shared_from_this()), &node, nullptr});
}

void Scheduler::add(std::function<void(float)> update, int priority)
{
    insert(m_isUpdating ? m_added : m_entries, {priority, m_frame, {}, nullptr, std::move(update)});
}

void Scheduler::remove(Node& node)
{
    if (!node.m_isScheduled)
        return;
    node.m_isScheduled = false;
    for (auto* entries : {&m_entries, &m_added})
        for (Entry& entry : *entries)
            if (entry.key == &node)
                entry.key = nullptr;
}

void Scheduler::update(float seconds)
{
    m_isUpdating = true;
    for (Entry& entry : m_entries) {
        if (entry.startFrame == m_frame)
            continue;
        if (entry.function) {
            entry.function(seconds);
            continue;
        }
        const auto node = entry.key ? entry.node.lock() : nullptr;
        if (node && node->m_isOnStage && !node->m_isPaused && node->m_stageFrame != m_frame)
            node->update(seconds);
    }
    m_isUpdating = false;
    std::erase_if(
        m_entries, [](const Entry& entry) { return !entry.function && (!entry.key || entry.node.expired()); });
    for (Entry& entry : m_added)
        if (entry.key || entry.function)
            insert(m_entries, std::move(entry));
    m_added.clear();
}
