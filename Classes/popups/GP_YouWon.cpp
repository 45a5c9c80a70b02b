#include "popups/GP_YouWon.h"

#include <utility>

namespace {
constexpr int kWinTag = 10432;
constexpr int kWinWidth = 800;
}

GP_YouWon::GP_YouWon(const std::string& folder, Vec2 position, std::string text)
    : GenericPanel(folder, position)
    , m_text(std::move(text))
{
    enableMask(false);
}

std::shared_ptr<GP_YouWon> GP_YouWon::create(const std::string& folder, Vec2 position, const std::string& text)
{
    return initialised(new GP_YouWon(folder, position, text));
}

bool GP_YouWon::configurePanel(const std::shared_ptr<Node>& layout)
{
    if (!GenericPanel::configurePanel(layout))
        return false;
    centerPanel({0.5f, 0});
    playAppSound("S_Level_Up.caf");
    setLabelString(kWinTag, m_text, kWinWidth);
    return true;
}

bool GP_YouWon::loadLabels(const std::shared_ptr<Node>& node)
{
    configureLabel(node, "label_win", kWinTag);
    return node != nullptr;
}
