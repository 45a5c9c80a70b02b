#include "popups/GP_Working.h"

#include "widgets/NodeHelpers.h"

std::shared_ptr<GP_Working> GP_Working::create(const std::string& folder, Vec2 position)
{
    return initialised(new GP_Working(folder, position));
}

void GP_Working::panelPresented()
{
    GenericPanel::panelPresented();
    if (const auto wheel = deepGetChildByName(layoutNode(), "busy"))
        wheel->runAction(Action::repeatForever(Action::rotateBy(1.5f, 360)));
}
