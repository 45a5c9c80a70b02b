#include "prizes/GP_PW_RUSure.h"

#include <utility>

#include "vip/VIPPopups.h"

namespace {
constexpr int kAboveAll = 201;
constexpr float kSeconds = 0.3f;
}

std::shared_ptr<GP_PW_RUSure> GP_PW_RUSure::create(const std::string& folder, Vec2 position, Answer answer)
{
    return initialised(new GP_PW_RUSure(folder, position, std::move(answer)));
}

void GP_PW_RUSure::ask(GenericPanel& popup, Answer answer)
{
    if (!presentOn(popup.parent(), create("HUD", popup.position(), std::move(answer)), kAboveAll))
        return;
    if (const auto close = popup.getButton(kCloseTag))
        close->setEnabled(false);
}

void GP_PW_RUSure::presentPanel()
{
    GP_RUSure::presentPanel();
    callAfter(kSeconds, [this] { panelPresented(); });
}

void GP_PW_RUSure::dismissPanel()
{
    hideMask();
    GP_RUSure::dismissPanel();
}
