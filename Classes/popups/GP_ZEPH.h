#pragma once

#include "popups/GP_GenericPopup.h"

// The ice-breaker offer: many coins for little money, once.
class GP_ZEPH : public GP_GenericPopup {
public:
    static std::shared_ptr<GP_ZEPH> create(const std::string& folder, Vec2 position);

    bool configurePanel(const std::shared_ptr<Node>& layout) override;
    bool loadButtons(const std::shared_ptr<Node>& node) override;
    void buttonListener(Widget& sender, WidgetEvent event) override;
    bool loadLabels(const std::shared_ptr<Node>& node) override;

protected:
    using GP_GenericPopup::GP_GenericPopup;
};
