#pragma once

#include "popups/GP_GenericPopup.h"

// Shows the real prize that was won. It is accepted with a ticked box, or given up after a second question.
class GP_PW_Won : public GP_GenericPopup {
public:
    static std::shared_ptr<GP_PW_Won> create(const std::string& folder, Vec2 position, const std::string& prizeCode);

    bool configurePanel(const std::shared_ptr<Node>& layout) override;
    bool loadButtons(const std::shared_ptr<Node>& node) override;
    bool loadLabels(const std::shared_ptr<Node>& node) override;
    void buttonListener(Widget& sender, WidgetEvent event) override;
    void panelPresented() override;
    void setCheckbox(bool isTicked);
    void resetSure(bool isSure);

protected:
    GP_PW_Won(const std::string& folder, Vec2 position, std::string prizeCode);

private:
    std::string m_prizeCode;
    std::shared_ptr<Node> m_checkMark;
    bool m_isTicked = false;
};
