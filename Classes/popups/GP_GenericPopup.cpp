#include "popups/GP_GenericPopup.h"

#include <utility>

GP_GenericPopup::GP_GenericPopup(const std::string& folder, Vec2 position, std::string fileName)
    : GenericPanel(folder, position)
    , m_fileName(std::move(fileName))
{
}

std::shared_ptr<GP_GenericPopup> GP_GenericPopup::create(
    const std::string& folder, Vec2 position, const std::string& fileName)
{
    return initialised(new GP_GenericPopup(folder, position, fileName));
}

bool GP_GenericPopup::configurePanel(const std::shared_ptr<Node>& layout)
{
    if (!GenericPanel::configurePanel(layout))
        return false;
    centerPanel();
    return true;
}
