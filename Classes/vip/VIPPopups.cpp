#include "vip/VIPPopups.h"

#include <algorithm>

#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "vip/GP_VIPDetail.h"
#include "vip/GP_VIP_Join.h"

bool presentOn(const std::shared_ptr<Node>& layer, const std::shared_ptr<GenericPanel>& popup, int z)
{
    if (!layer || !popup)
        return false;
    const auto isSame = [&](const std::shared_ptr<Node>& node) {
        const auto other = std::dynamic_pointer_cast<GenericPanel>(node);
        return other && other->isOpen() && other->getPanelFilename() == popup->getPanelFilename();
    };
    if (std::ranges::any_of(layer->children(), isSame))
        return false; // The second tap of a double one.
    layer->addChild(popup, z);
    popup->presentPanel();
    return true;
}

bool showVIPPopup(const std::shared_ptr<Node>& layer, const std::string& screen)
{
    constexpr Vec2 kMiddle {960, 540};
    if (DataManager::getInstance()->getVIPLevel() > 0) {
        if (!presentOn(layer, GP_VIPDetail::create("HUD", kMiddle)))
            return false;
        PlatformLink::analyticsUI("VIPDetail", "Lobby");
    } else {
        if (!presentOn(layer, GP_VIP_Join::create("HUD", kMiddle)))
            return false;
        PlatformLink::analyticsUI("VIPJoin", screen);
    }
    return true;
}
