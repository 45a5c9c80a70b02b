#pragma once

#include "popups/HUDVideoPopup.h"

// Pays for a watched video, says so and closes by itself.
class HUDRVOutro : public HUDVideoPopup {
public:
    static std::shared_ptr<HUDRVOutro> create(int tabId, const std::string& placement);

    bool configurePanel(const std::shared_ptr<Node>& layout) override;
    void slideOut() override;
    void slideIn() override;

private:
    using HUDVideoPopup::HUDVideoPopup;
    void payReward(); // Once, however often it is called.
    bool m_isPaid = false;
};
