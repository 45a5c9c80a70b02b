#pragma once

#include "popups/GP_RUSure.h"

// Asks whether the player really gives up a won prize.
class GP_PW_RUSure : public GP_RUSure {
public:
    static std::shared_ptr<GP_PW_RUSure> create(const std::string& folder, Vec2 position, Answer answer);
    static void ask(GenericPanel& popup, Answer answer); // Over that popup, whose close button sleeps meanwhile.

    std::string getPanelFilename() const override { return "popup_pw_rusure.csb"; }
    void presentPanel() override;
    void dismissPanel() override;

protected:
    using GP_RUSure::GP_RUSure;
};
