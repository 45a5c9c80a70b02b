#pragma once

#include "shell/SystemScene.h"

class Text;

// Where every unrecoverable failure ends: one message, and a way back to the sign-in.
class FatalErrorScene : public SystemScene {
public:
    static std::shared_ptr<FatalErrorScene> create() { return initialised(new FatalErrorScene); }
    bool init() override;

    // The player reads the detail, or the message when it is empty. Reported for players with a social id.
    void setMessage(const std::string& message, const std::string& detail, const std::string& where, int line);

private:
    FatalErrorScene();
    std::shared_ptr<Text> m_messageLabel;
};
