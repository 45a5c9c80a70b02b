#include "engine/ActionRunner.h"

#include <algorithm>

#include "engine/Log.h"
#include "engine/Node.h"
#include "engine/Scheduler.h"

ActionRunner& ActionRunner::get()
{
    static ActionRunner runner;
    return runner;
}

void ActionRunner::run(Node& node, const ActionPtr& action)
{
    const auto isSame = [&](const Entry& entry) { return entry.key == &node && entry.action == action; };
    if (std::any_of(m_entries.begin(), m_entries.end(), isSame))
        return;
    const bool isElsewhere = std::ranges::any_of(m_entries, [&](const Entry& entry) { return entry.action == action; });
    if (!ENGINE_ASSERT(!isElsewhere, "the action runs on another node already"))
        return;
    action->m_isDone = false;
    ++node.m_actionCount;
    m_entries.push_back(
        {std::static_pointer_cast<Node>(node.shared_from_this()), &node, action, Scheduler::get().frame(), false});
    action->attach(node);
}

void ActionRunner::stop(Node& node, const ActionPtr& action)
{
    if (node.m_actionCount == 0)
        return;
    for (Entry& entry : m_entries) {
        if (entry.key != &node || !entry.action || (action && entry.action != action))
            continue;
        const ActionPtr held = std::move(entry.action); // Its closures may end the last owner of other nodes.
        entry.action = nullptr;
        --node.m_actionCount;
    }
}

ActionPtr ActionRunner::findByTag(const Node& node, int tag) const
{
    for (const Entry& entry : m_entries)
        if (entry.key == &node && entry.action && entry.action->tag() == tag)
            return entry.action;
    return nullptr;
}

int ActionRunner::count(const Node& node) const { return node.m_actionCount; }

bool ActionRunner::isInterrupted() const
{
    if (!m_isAdvancing)
        return false;
    const Entry& entry = m_entries[m_current];
    const auto node = entry.node.lock();
    return !entry.action || !node || !node->m_isOnStage || node->m_isPaused;
}

void ActionRunner::advance(float seconds)
{
    m_isAdvancing = true;
    const size_t count = m_entries.size(); // Those started meanwhile wait for the next frame.
    for (m_current = 0; m_current < count; ++m_current)
        advance(m_current, seconds);
    m_isAdvancing = false;
    std::erase_if(m_entries, [](const Entry& entry) { return !entry.action || entry.node.expired(); });
}

void ActionRunner::advance(size_t index, float seconds)
{
    const auto node = m_entries[index].node.lock(); // Held until its callbacks have returned.
    const ActionPtr action = m_entries[index].action;
    if (!node || !action || !node->m_isOnStage || node->m_isPaused)
        return;
    const uint64_t frame = Scheduler::get().frame();
    if (m_entries[index].startFrame == frame || node->m_stageFrame == frame)
        return;
    if (!m_entries[index].hasBegun) {
        m_entries[index].hasBegun = true;
        action->begin(*node);
    }
    if (!action->advance(*node, seconds) || !m_entries[index].action)
        return;
    action->m_isDone = true;
    stop(*node, action);
}
