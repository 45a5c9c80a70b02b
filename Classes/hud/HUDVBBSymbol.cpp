#include "hud/HUDVBBSymbol.h"

#include <utility>

#include "engine/Log.h"
#include "engine/Random.h"
#include "hud/HUDManager.h"
#include "hud/HUDTabID.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "store/ZIDManager.h"

namespace {
constexpr int kDescriptionTag = HUDTabMain;
constexpr int kCountTag = HUDTabMain + 1;
constexpr int kMaxTag = HUDTabMain + 2;
constexpr int kMessages = 7;
constexpr float kShownSeconds = 3.0f;
}

HUDVBBSymbol::HUDVBBSymbol(int tabId, std::string slot, std::string description)
    : HUDFlyingPopup(tabId)
    , m_slot(std::move(slot))
    , m_description(std::move(description))
{
}

std::shared_ptr<HUDVBBSymbol> HUDVBBSymbol::create(int tabId, const std::string& slot, const std::string& description)
{
    return initialised(new HUDVBBSymbol(tabId, slot, description));
}

bool HUDVBBSymbol::configurePanel(const std::shared_ptr<Node>& layout)
{
    if (!HUDFlyingPopup::configurePanel(layout))
        return false;
    PlatformLink::playSoundFile("HUD", "", "", "S_Level_Up.caf", "", 1, false);
    setLabelString(kDescriptionTag, m_description, 0);
    setLabelString(kCountTag, std::to_string(ZIDManager::getInstance()->countSymbolsFound(m_slot)), 0);
    setLabelString(kMaxTag, std::to_string(DataManager::getInstance()->getZIDData(m_slot).symbols.size()), 0);
    showOneMessage();
    runAction(Action::sequence({Action::delay(kShownSeconds), Action::call([this] { slideIn(); })}));
    return true;
}

void HUDVBBSymbol::showOneMessage()
{
    const int chosen = static_cast<int>(randomBits() % kMessages);
    for (int message = 0; message < kMessages; ++message) {
        const std::string name = "msg_" + std::to_string(message);
        if (const auto node = panel() ? panel()->getChildByName(name) : nullptr)
            node->setVisible(message == chosen);
        else
            log(LogLevel::Warning, "", "HUDVBBSymbol: Can't find image node: %s", name.c_str());
    }
}

bool HUDVBBSymbol::loadLabels(const std::shared_ptr<Node>& node)
{
    configureLabel(node, "label_description", kDescriptionTag);
    configureLabel(node, "label_count", kCountTag);
    configureLabel(node, "label_max", kMaxTag);
    return node != nullptr;
}

std::shared_ptr<Node> HUDVBBSymbol::home() const
{
    return HUDManager::getInstance()->getTabData(HUDTabAchievements).button;
}
