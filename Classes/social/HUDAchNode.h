#pragma once

#include <string>
#include <vector>

#include "engine/Node.h"

// The marks of one slot's achievements, hidden until someone shows those that are earned.
class HUDAchNode : public Node {
public:
    static std::shared_ptr<HUDAchNode> create(const std::string& file, const std::string& slot); // Null without a mark.
    const std::vector<std::shared_ptr<Node>>& marks() const { return m_marks; }

private:
    HUDAchNode() = default;
    bool configureAch(const std::shared_ptr<Node>& layout, const std::string& slot);

    std::vector<std::shared_ptr<Node>> m_marks;
};
