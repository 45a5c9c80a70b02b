#pragma once

#include <string>

#include "popups/HUDPanel.h"

class Text;

// What the two popups around a rewarded video share: the coins that it pays, on "label_coins".
class HUDVideoPopup : public HUDPanel {
public:
    static int configuredReward();
    bool configurePanel(const std::shared_ptr<Node>& layout) override;

protected:
    HUDVideoPopup(int tabId, std::string placement);
    const std::string& placement() const { return m_placement; } // Where the game offered the video.
    int reward() const { return m_reward; }
    void pulseCoins(float scale);

private:
    std::string m_placement;
    std::shared_ptr<Text> m_coins; // Null when the layout doesn't show them.
    int m_reward;
};
