#pragma once

#include "popups/GenericPanel.h"

// Any layout by name, centred on the position, with a close button.
class GP_GenericPopup : public GenericPanel {
public:
    static std::shared_ptr<GP_GenericPopup> create(
        const std::string& folder, Vec2 position, const std::string& fileName);

    std::string getPanelFilename() const override { return m_fileName; }
    bool configurePanel(const std::shared_ptr<Node>& layout) override;

protected:
    GP_GenericPopup(const std::string& folder, Vec2 position, std::string fileName);

private:
    std::string m_fileName;
};
