#pragma once

#include "shell/LayeredScene.h"

class Text;

// Where every unrecoverable failure ends: one message, and a way back to the sign-in.
class FatalErrorScene : public LayeredScene {
public:
    static std::shared_ptr<FatalErrorScene> create() { return initialised(new FatalErrorScene); }
    bool init() override;

    // The player reads the detail, or the message when it is empty. Reported for players with a social id.
    void setMessage(const std::string& message, const std::string& detail, const std::string& where, int line);
    bool loadButtons(const std::shared_ptr<Node>& layout) override;
    void buttonListener(Widget& sender, WidgetEvent event) override;

private:
    FatalErrorScene() = default;
    std::shared_ptr<Text> m_messageLabel;
};
