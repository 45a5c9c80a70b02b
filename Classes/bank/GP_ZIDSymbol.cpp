#include "bank/GP_ZIDSymbol.h"

#include <utility>

#include "bank/ZIDManager.h"
#include "player/DataManager.h"
#include "popups/OneOfSeven.h"
#include "slot/SlotBaseScene.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr int kDescriptionTag = GenericPanel::kCloseTag + 1;
constexpr int kCountTag = kDescriptionTag + 1;
constexpr int kMaxTag = kCountTag + 1;
constexpr float kShownSeconds = 3.0f;
constexpr float kFlightSeconds = 0.5f;
constexpr float kLandingSeconds = 0.6f;
}

GP_ZIDSymbol::GP_ZIDSymbol(const std::string& folder, Vec2 position, std::string slot, std::string text,
    std::weak_ptr<SlotBaseScene> scene, Vec2 target)
    : GenericPanel(folder, position)
    , m_slot(std::move(slot))
    , m_text(std::move(text))
    , m_scene(std::move(scene))
    , m_target(target)
{
}

std::shared_ptr<GP_ZIDSymbol> GP_ZIDSymbol::create(const std::string& folder, Vec2 position, const std::string& slot,
    const std::string& text, const std::shared_ptr<SlotBaseScene>& scene, Vec2 target)
{
    return initialised(new GP_ZIDSymbol(folder, position, slot, text, scene, target));
}

bool GP_ZIDSymbol::configurePanel(const std::shared_ptr<Node>& layout)
{
    if (!GenericPanel::configurePanel(layout))
        return false;
    playAppSound("S_Level_Up.caf");
    setLabelString(kDescriptionTag, m_text, 0);
    setLabelString(kCountTag, std::to_string(ZIDManager::getInstance()->countSymbolsFound(m_slot)), 0);
    setLabelString(kMaxTag, std::to_string(DataManager::getInstance()->getZIDData(m_slot).symbols.size()), 0);
    showOneOfSeven(panelRoot(), "GP_ZIDSymbol");
    callAfter(kShownSeconds, [this] { dismissPanel(); });
    return true;
}

bool GP_ZIDSymbol::loadLabels(const std::shared_ptr<Node>& node)
{
    configureLabel(node, "label_description", kDescriptionTag);
    configureLabel(node, "label_count", kCountTag);
    configureLabel(node, "label_max", kMaxTag);
    return node != nullptr;
}

void GP_ZIDSymbol::presentPanel()
{
    if (loaded())
        popIn(0.05f, 0.3f);
}

void GP_ZIDSymbol::dismissPanel()
{
    if (!beginClosing())
        return;
    setScale(1);
    closePopup(*this, Action::scaleTo(kLandingSeconds, 0.005f));
    runAction(Action::moveTo(kFlightSeconds, parent() ? parent()->toLocal(m_target) : m_target));
    if (const auto scene = m_scene.lock())
        scene->callAfter(kLandingSeconds, [slot = scene.get()] { slot->zidHitPanelDone(); });
}
