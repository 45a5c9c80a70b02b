#pragma once

#include "popups/GP_GenericPopup.h"

// Converts a balance of the old economy, once, the moment it is made: a hundred new coins for each old one.
class GP_InflateEconomy : public GP_GenericPopup {
public:
    static std::shared_ptr<GP_InflateEconomy> create(const std::string& folder, Vec2 position);

    bool configurePanel(const std::shared_ptr<Node>& layout) override;
    bool loadLabels(const std::shared_ptr<Node>& node) override;

protected:
    using GP_GenericPopup::GP_GenericPopup;
};
