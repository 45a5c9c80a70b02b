#pragma once

#include <string>

#include "popups/HUDNewsPopup.h"

// A symbol of a slot's ZodevUvira bank has been found.
class HUDVBBSymbol : public HUDNewsPopup {
public:
    static std::shared_ptr<HUDVBBSymbol> create(int tabId, const std::string& slot, const std::string& description);

    std::string getPanelFilename() const override { return "popup_zid_symbol.csb"; }
    bool configurePanel(const std::shared_ptr<Node>& layout) override;
    bool loadLabels(const std::shared_ptr<Node>& node) override;

private:
    HUDVBBSymbol(int tabId, std::string slot, const std::string& description);
    std::shared_ptr<Node> home() const override;

    std::string m_slot;
};
