#pragma once

#include "popups/GP_GenericPopup.h"

// Tells a player without VIP level what the big prize wheel gives, and offers to join.
class GP_PW_Join : public GP_GenericPopup {
public:
    static std::shared_ptr<GP_PW_Join> create(const std::string& folder, Vec2 position);

    bool loadButtons(const std::shared_ptr<Node>& node) override;
    void buttonListener(Widget& sender, WidgetEvent event) override;

protected:
    using GP_GenericPopup::GP_GenericPopup;
};
