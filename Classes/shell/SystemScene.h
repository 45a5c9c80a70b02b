#pragma once

#include "shell/LayeredScene.h"

std::shared_ptr<Node> loadCentredLayout(const std::string& file); // In the middle of the screen; null when missing.
void resetToSignIn(); // Forgets the stored login and shows the welcome scene.

// The base of the small scenes outside the game proper: one button that leads on.
class SystemScene : public LayeredScene {
public:
    bool loadButtons(const std::shared_ptr<Node>& layout) override;
    void buttonListener(Widget& sender, WidgetEvent event) override;

protected:
    SystemScene(const char* buttonName, void (*onPressed)());

private:
    const char* m_buttonName;
    void (*m_onPressed)();
};
