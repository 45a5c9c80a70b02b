#pragma once

#include <cstdint>
#include <string>

#include "popups/HUDGenericPopup.h"

// Gives the player what a promotion brings: coins, or a product of the store.
class HUDPromoPopup : public HUDGenericPopup {
public:
    static std::shared_ptr<HUDPromoPopup> create(int tabId, const std::string& promotion, int64_t coins);

    bool configurePanel(const std::shared_ptr<Node>& layout) override;
    bool loadButtons(const std::shared_ptr<Node>& node) override;
    void buttonListener(Widget& sender, WidgetEvent event) override;

private:
    HUDPromoPopup(int tabId, std::string promotion, int64_t coins);
    void showCoins();
    bool showBadge(const std::shared_ptr<Node>& holder) const;

    std::string m_promotion; // "coins", or the name of a product.
    int64_t m_coins;
};
