#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

class Node;

// Counts the frames and makes the per-frame callbacks: lower priorities first, then in order of registering.
class Scheduler {
public:
    static Scheduler& get();

    uint64_t frame() const { return m_frame; }
    void beginFrame() { ++m_frame; }

    void add(Node& node, int priority);
    void remove(Node& node);
    void add(std::function<void(float)> update, int priority); // For the whole run.
    void update(float seconds);

private:
    struct Entry {
        int priority = 0;
        uint64_t startFrame = 0;
        std::weak_ptr<Node> node {};
        const Node* key = nullptr; // Null once removed, and for functions.
        std::function<void(float)> function {};
    };
    static void insert(std::vector<Entry>& entries, Entry entry);

    std::vector<Entry> m_entries;
    std::vector<Entry> m_added; // While the callbacks run.
    uint64_t m_frame = 1;
    bool m_isUpdating = false;
};
