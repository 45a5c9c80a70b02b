#pragma once

#include <memory>
#include <string>

#include "popups/GenericPanel.h"

class SlotConfigData;
class SymbolSet;

// The card of a slot's ZodevUvira bank: what it pays, which symbols are found and which are still wanted.
class GP_ZIDDetail : public GenericPanel {
public:
    static std::shared_ptr<GP_ZIDDetail> create(
        const std::string& folder, Vec2 position, const std::string& slot, const SlotConfigData& config, int baseBet);

    bool setupPanel() override; // A title may bring a card of its own; else there is the HUD's.
    bool configurePanel(const std::shared_ptr<Node>& layout) override;
    bool loadButtons(const std::shared_ptr<Node>& node) override;
    bool loadLabels(const std::shared_ptr<Node>& node) override;
    void buttonListener(Widget& sender, WidgetEvent event) override;
    void resetSure(bool isSure);

protected:
    GP_ZIDDetail(
        const std::string& folder, Vec2 position, std::string slot, std::shared_ptr<SymbolSet> symbols, int baseBet);

private:
    void showRequirements();
    void showSymbols();

    std::string m_slot;
    std::shared_ptr<SymbolSet> m_symbols;
    int m_baseBet; // The wager for each bet multiple.
};
