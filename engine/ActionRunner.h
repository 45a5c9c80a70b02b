#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/Action.h"

// Every running action, in order of starting. Those of nodes that are off stage or paused wait.
class ActionRunner {
public:
    static ActionRunner& get();

    void run(Node& node, const ActionPtr& action);
    void stop(Node& node, const ActionPtr& action); // Null stops all of the node.
    ActionPtr findByTag(const Node& node, int tag) const;
    int count(const Node& node) const;
    void advance(float seconds);

    // For actions made of others: whether the step just taken stopped the running action or took its node off stage.
    bool isInterrupted() const;

private:
    struct Entry {
        std::weak_ptr<Node> node {};
        const Node* key = nullptr;
        ActionPtr action {}; // Null once stopped.
        uint64_t startFrame = 0;
        bool hasBegun = false;
    };
    void advance(size_t index, float seconds);

    std::vector<Entry> m_entries;
    size_t m_current = 0;
    bool m_isAdvancing = false;
};
