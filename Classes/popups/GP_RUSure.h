#pragma once

#include <functional>

#include "popups/GenericPanel.h"

// Asks yes or no over another popup: without sound, without mask, and the queue doesn't notice it.
class GP_RUSure : public GenericPanel {
public:
    using Answer = std::function<void(bool isSure)>; // Called once at most.
    static std::shared_ptr<GP_RUSure> create(const std::string& folder, Vec2 position, Answer answer);

    std::string getPanelFilename() const override { return "popup_rusure.csb"; }
    bool loadButtons(const std::shared_ptr<Node>& node) override;
    void buttonListener(Widget& sender, WidgetEvent event) override;
    void presentPanel() override;
    void dismissPanel() override;

protected:
    GP_RUSure(const std::string& folder, Vec2 position, Answer answer);

private:
    Answer m_answer;
};
