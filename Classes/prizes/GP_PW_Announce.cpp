#include "prizes/GP_PW_Announce.h"

#include "base/TimeHelpers.h"
#include "platform/PlatformLink.h"
#include "shell/GameApplication.h"

namespace {
constexpr int kQuestionTag = 10432;
}

std::shared_ptr<GP_PW_Announce> GP_PW_Announce::create(const std::string& folder, Vec2 position)
{
    return initialised(new GP_PW_Announce(folder, position, "popup_pw_announce.csb"));
}

bool GP_PW_Announce::loadButtons(const std::shared_ptr<Node>& node)
{
    GenericPanel::loadButtons(node);
    return configureButton(kQuestionTag, findButton(node, "button_qod"));
}

void GP_PW_Announce::buttonListener(Widget& sender, WidgetEvent event)
{
    if (isClosing() || event != WidgetEvent::Ended || sender.tag() != kQuestionTag)
        return GenericPanel::buttonListener(sender, event);
    PlatformLink::saveSyncIntForKey(static_cast<int32_t>(getEpochDay()), "lastQoD");
    PlatformLink::saveSyncIntForKey(static_cast<int32_t>(getEpochSeconds()), "LobbyWheel");
    PlatformLink::syncDataNow();
    PlatformLink::scheduleTriviaNotifications();
    PlatformLink::stopAllSounds();
    GameApplication::transitionToSceneNamed("QoD");
    dismissPanel();
}
