#pragma once

#include "popups/GP_GenericPopup.h"

// Invites a VIP player to the question of the day that leads to the big prize wheel.
class GP_PW_Announce : public GP_GenericPopup {
public:
    static std::shared_ptr<GP_PW_Announce> create(const std::string& folder, Vec2 position);

    bool loadButtons(const std::shared_ptr<Node>& node) override;
    void buttonListener(Widget& sender, WidgetEvent event) override;

protected:
    using GP_GenericPopup::GP_GenericPopup;
};
