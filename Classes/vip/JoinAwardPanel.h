#pragma once

#include "popups/GenericPanel.h"

// The base of the two popups that list what joining the VIP programme pays.
class JoinAwardPanel : public GenericPanel {
public:
    void presentPanel() override; // Larger than other popups.
    void tapOut() override { dismissPanel(); }

protected:
    using GenericPanel::GenericPanel;
    struct LabelTags {
        int zodevUvira;
        int coins;
        int bells;
    };
    bool loadAwards(const std::shared_ptr<Node>& node, LabelTags tags);

    int64_t m_bells = 0;
    int64_t m_coins = 0;
    int64_t m_zodevUvira = 0;
};
