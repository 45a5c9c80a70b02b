#include "popups/HUDTsMPanel.h"

#include "engine/Log.h"
#include "engine/View.h"
#include "hud/HUDTabID.h"
#include "widgets/AssetFolder.h"

HUDTsMPanel::HUDTsMPanel()
    : LayoutPanel("HUDPanel")
{
}

std::shared_ptr<HUDTsMPanel> HUDTsMPanel::create() { return initialised(new HUDTsMPanel); }

bool HUDTsMPanel::init()
{
    return LayoutPanel::init() && loadLayoutFile(addAssetFolder("HUD") + "/panel_tsm.csb", Binding::Optional);
}

bool HUDTsMPanel::configurePanel(const std::shared_ptr<Node>& layout)
{
    const auto panel = layout->getChildByName("Panel_1");
    if (!panel)
        return true;
    loadButtons(panel);
    if (const auto close = getButton(HUDTabTriviaInfoClose)) {
        const Size visible = View::get().visibleSize();
        close->setPosition(View::get().visibleOrigin() + Vec2 {visible.width, visible.height});
    }
    return true;
}

bool HUDTsMPanel::loadButtons(const std::shared_ptr<Node>& node)
{
    return configureButton(HUDTabTriviaInfoClose, findButton(node, "button_close"));
}

void HUDTsMPanel::buttonListener(Widget& sender, WidgetEvent event)
{
    if (event != WidgetEvent::Ended)
        return;
    if (sender.tag() == HUDTabTriviaInfoClose)
        return removeFromParent();
    log(LogLevel::Error, "", "ERROR: unknown Tab touched.  Tag: %d", sender.tag());
}
