#pragma once

#include "popups/HUDSharePopup.h"

// A slot's trophy has been earned. A social player may share it.
class HUDTrophyAchieved : public HUDSharePopup {
public:
    static std::shared_ptr<HUDTrophyAchieved> create(int tabId);

private:
    using HUDSharePopup::HUDSharePopup;
    std::shared_ptr<Node> home() const override;
    bool mayShare() const override { return isSocialPlayer(); }
    void share() const override;
};
