#include "popups/HUDNewsPopup.h"

#include <utility>

#include "hud/HUDTabID.h"
#include "popups/OneOfSeven.h"

namespace {
constexpr int kTextTag = HUDTabMain;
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
    playAppSound("S_Level_Up.caf");
    setLabelString(kTextTag, m_text, 0);
    showOneOfSeven(panel(), m_kind);
    callAfter(kShownSeconds, [this] { slideIn(); });
    return true;
}

bool HUDNewsPopup::loadLabels(const std::shared_ptr<Node>& node)
{
    configureLabel(node, "label_description", kTextTag);
    return node != nullptr;
}
