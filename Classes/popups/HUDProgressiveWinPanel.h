#pragma once

#include <cstdint>

#include "popups/HUDPanel.h"

// A progressive jackpot has been won. Comes at once, beside the queue, and doesn't move it on.
class HUDProgressiveWinPanel : public HUDPanel {
public:
    static std::shared_ptr<HUDProgressiveWinPanel> create(int tabId, int64_t amount);

    bool loadLabels(const std::shared_ptr<Node>& node) override;
    void slideIn() override;

private:
    HUDProgressiveWinPanel(int tabId, int64_t amount);

    int64_t m_amount;
};
