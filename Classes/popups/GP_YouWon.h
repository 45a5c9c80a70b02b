#pragma once

#include "popups/GenericPanel.h"

// What a wheel has paid. Whoever made it closes it.
class GP_YouWon : public GenericPanel {
public:
    static std::shared_ptr<GP_YouWon> create(const std::string& folder, Vec2 position, const std::string& text);

    std::string getPanelFilename() const override { return "WheelTotalNode.csb"; }
    bool configurePanel(const std::shared_ptr<Node>& layout) override;
    bool loadLabels(const std::shared_ptr<Node>& node) override;

protected:
    GP_YouWon(const std::string& folder, Vec2 position, std::string text);

private:
    std::string m_text;
};
