#pragma once

#include <string>

#include "popups/HUDPanel.h"

// Offers one coin pack of the store.
class HUDCoinX : public HUDPanel {
public:
    static std::shared_ptr<HUDCoinX> create(int tabId, const std::string& productId); // Null when the store lacks it.

    bool loadButtons(const std::shared_ptr<Node>& node) override;
    bool loadLabels(const std::shared_ptr<Node>& node) override;
    void buttonListener(Widget& sender, WidgetEvent event) override;

private:
    HUDCoinX(int tabId, int product);

    int m_product; // Its index.
};
