#include "lobby/TutorialPanel.h"

#include "hud/HUDManager.h"
#include "widgets/TapSound.h"

bool TutorialPanel::loadPanel(int tabId)
{
    return loadLayoutFile(HUDManager::getInstance()->panelFileOf(tabId), Binding::Optional);
}

bool TutorialPanel::configurePanel(const std::shared_ptr<Node>& layout)
{
    if (!loadButtons(layout))
        return false;
    setName("panel_root");
    return true;
}

void TutorialPanel::slideOut()
{
    if (loaded())
        popIn(0.05f, 0.3f);
}

void TutorialPanel::slideIn()
{
    keepTapSilent();
    beginClosing(0.3f);
}
