#include "prizes/GP_PW_Earned.h"

#include "platform/PlatformLink.h"

std::shared_ptr<GP_PW_Earned> GP_PW_Earned::create(const std::string& folder, Vec2 position)
{
    return initialised(new GP_PW_Earned(folder, position, "popup_pw_earned.csb"));
}

void GP_PW_Earned::panelPresented()
{
    GenericPanel::panelPresented();
    m_sound = playAppSound("S_Trophy_Awarded.mp3");
}

void GP_PW_Earned::dismissPanel()
{
    PlatformLink::fadeOutSoundWithIndex(m_sound, 0.3f, false);
    GenericPanel::dismissPanel();
}
