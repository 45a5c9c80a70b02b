#pragma once

#include <string>

#include "popups/HUDPanel.h"

// A slot's ZodevUvira bank has been won. Building the popup pays the bank and starts the next one: never build one on
// trial.
class HUDVBBWin : public HUDPanel {
public:
    static std::shared_ptr<HUDVBBWin> create(int tabId, const std::string& slot); // Null while the bank isn't won.

    bool configurePanel(const std::shared_ptr<Node>& layout) override;
    bool loadLabels(const std::shared_ptr<Node>& node) override;

private:
    HUDVBBWin(int tabId, std::string slot);

    std::string m_slot;
};
