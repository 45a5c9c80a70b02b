#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "base/StateTimer.h"
#include "engine/Node.h"

class Text;

// Lets a layout's "label_progressive" text climb towards its jackpot's value.
class ProgressiveNode : public Node {
public:
    // Adds itself to the parent. Null when the layout has no such text.
    static std::shared_ptr<ProgressiveNode> create(
        const std::string& jackpot, const std::shared_ptr<Node>& parent, float maxWidth);

    void update(float seconds) override;

private:
    ProgressiveNode(std::string jackpot, const std::shared_ptr<Node>& parent, float maxWidth);
    bool init() override;
    void updateTarget();
    void incrementProgressive();
    bool needToUpdateLabel() const { return m_shownValue != m_labelValue; }
    void updateLabel();

    std::string m_jackpotName;
    std::weak_ptr<Node> m_parentNode;
    std::shared_ptr<Text> m_label; // Outlives the layout while an update of it waits.
    float m_fontSize = 0; // As the layout gave it.
    float m_maxWidth = 0;
    int64_t m_startValue = 0; // Shown when the climb began.
    int64_t m_shownValue = 0;
    int64_t m_targetValue = 0;
    int64_t m_labelValue = 0;
    StateTimer m_rampTimer;
};
