#include "prizes/GP_PW_Earned.h"

#include "hud/HUDManager.h"
#include "platform/PlatformLink.h"

std::shared_ptr<GP_PW_Earned> GP_PW_Earned::create(const std::string& folder, Vec2 position)
{
    return initialised(new GP_PW_Earned(folder, position));
}

bool GP_PW_Earned::configurePanel(const std::shared_ptr<Node>& layout)
{
    if (!GenericPanel::configurePanel(layout))
        return false;
    centerPanel();
    return true;
}

void GP_PW_Earned::presentPanel()
{
    GenericPanel::presentPanel();
    HUDManager::getInstance()->setPrizePopupOpen(true);
}

void GP_PW_Earned::panelPresented()
{
    GenericPanel::panelPresented();
    m_sound = PlatformLink::playSoundFile("HUD", "", "", "S_Trophy_Awarded.mp3", "", 1, false);
}

void GP_PW_Earned::dismissPanel()
{
    PlatformLink::fadeOutSoundWithIndex(m_sound, 0.3f, false);
    GenericPanel::dismissPanel();
    HUDManager::getInstance()->setPrizePopupOpen(false);
}
