#pragma once

#include "popups/GenericPanel.h"

// The ice-breaker offer: many coins for little money, once.
class GP_ZEPH : public GenericPanel {
public:
    static std::shared_ptr<GP_ZEPH> create(const std::string& folder, Vec2 position);

    std::string getPanelFilename() const override { return "popup_zeph.csb"; }
    bool configurePanel(const std::shared_ptr<Node>& layout) override;
    bool loadButtons(const std::shared_ptr<Node>& node) override;
    void buttonListener(Widget& sender, WidgetEvent event) override;
    bool loadLabels(const std::shared_ptr<Node>& node) override;

protected:
    using GenericPanel::GenericPanel;
};
