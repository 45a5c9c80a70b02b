#include "hud/HUDNewsPopup.h"

#include <utility>

#include "engine/Log.h"
#include "engine/Random.h"
#include "hud/HUDTabID.h"
#include "platform/PlatformLink.h"

namespace {
constexpr int kTextTag = HUDTabMain;
constexpr int kPictures = 7;
constexpr float kShownSeconds = 3.0f;
}

HUDNewsPopup::HUDNewsPopup(int tabId, const char* kind, std::string text)
    : HUDFlyingPopup(tabId)
    , m_kind(kind)
    , m_text(std::move(text))
{
}

bool HUDNewsPopup::configurePanel(const std::shared_ptr<Node>& layout)
{
    if (!HUDFlyingPopup::configurePanel(layout))
        return false;
    PlatformLink::playSoundFile("HUD", "", "", "S_Level_Up.caf", "", 1, false);
    setLabelString(kTextTag, m_text, 0);
    showOnePicture();
    runAction(Action::sequence({Action::delay(kShownSeconds), Action::call([this] { slideIn(); })}));
    return true;
}

bool HUDNewsPopup::loadLabels(const std::shared_ptr<Node>& node)
{
    configureLabel(node, "label_description", kTextTag);
    return node != nullptr;
}

void HUDNewsPopup::showOnePicture() const
{
    const int chosen = static_cast<int>(randomBits() % kPictures);
    for (int picture = 0; picture < kPictures; ++picture) {
        const std::string name = "msg_" + std::to_string(picture);
        if (const auto node = panel() ? panel()->getChildByName(name) : nullptr)
            node->setVisible(picture == chosen);
        else
            log(LogLevel::Warning, "", "%s: Can't find image node: %s", m_kind, name.c_str());
    }
}
