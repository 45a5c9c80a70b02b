#pragma once

#include <memory>

#include "popups/GenericPanel.h"
#include "prizes/Prize.h"

class HUDMultistorePanel;

// A prize of the store in full. Ticking the box frees the button that redeems it.
class GP_PrizeDetail : public GenericPanel {
public:
    static std::shared_ptr<GP_PrizeDetail> create(
        const std::string& folder, Vec2 position, const std::weak_ptr<HUDMultistorePanel>& store, const Prize& prize);

    std::string getPanelFilename() const override { return m_prize.detailFile; }
    bool configurePanel(const std::shared_ptr<Node>& layout) override;
    bool loadButtons(const std::shared_ptr<Node>& node) override;
    bool loadLabels(const std::shared_ptr<Node>& node) override;
    void buttonListener(Widget& sender, WidgetEvent event) override;
    void setCheckbox(bool isChecked);

protected:
    GP_PrizeDetail(const std::string& folder, Vec2 position, std::weak_ptr<HUDMultistorePanel> store, Prize prize);

private:
    bool paysCoins() const { return m_prize.kind == "coins"; }
    void redeem();
    void redeemCoins() const;

    std::weak_ptr<HUDMultistorePanel> m_store;
    Prize m_prize;
    std::shared_ptr<Node> m_checkMark;
    bool m_isConfirmed = false;
};
