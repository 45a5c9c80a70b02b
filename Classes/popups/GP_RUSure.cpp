#include "popups/GP_RUSure.h"

#include <utility>

#include "widgets/NodeHelpers.h"
#include "widgets/TapSound.h"

namespace {
constexpr int kCancelTag = 10432;
constexpr int kOkTag = 10433;
constexpr float kSeconds = 0.3f;
}

GP_RUSure::GP_RUSure(const std::string& folder, Vec2 position, Answer answer)
    : GenericPanel(folder, position)
    , m_answer(std::move(answer))
{
}

std::shared_ptr<GP_RUSure> GP_RUSure::create(const std::string& folder, Vec2 position, Answer answer)
{
    return initialised(new GP_RUSure(folder, position, std::move(answer)));
}

bool GP_RUSure::loadButtons(const std::shared_ptr<Node>& node)
{
    configureButton(kCancelTag, findButton(node, "button_cancel"));
    return configureButton(kOkTag, findButton(node, "button_ok"));
}

void GP_RUSure::buttonListener(Widget& sender, WidgetEvent event)
{
    const bool isAnswer = sender.tag() == kCancelTag || sender.tag() == kOkTag;
    if (isClosing() || event != WidgetEvent::Ended || !isAnswer)
        return GenericPanel::buttonListener(sender, event);
    const bool isSure = sender.tag() == kOkTag;
    if (const auto answer = std::exchange(m_answer, nullptr))
        answer(isSure);
    dismissPanel();
}

void GP_RUSure::presentPanel()
{
    if (loaded())
        popIn(0.05f, kSeconds);
}

void GP_RUSure::dismissPanel()
{
    if (!beginClosing())
        return;
    keepTapSilent();
    setScale(1);
    closePopup(*this, Action::scaleTo(kSeconds, 0.005f));
}
