#include "slot/HelpNode.h"

#include "engine/Layout.h"
#include "engine/Log.h"
#include "engine/View.h"
#include "engine/ZoomView.h"
#include "widgets/NodeHelpers.h"

namespace {
enum ButtonTag { Back = 10000, Next, Return };
constexpr const char* kScreen = "helpScreen";
constexpr float kMaxZoom = 3;
}

std::shared_ptr<HelpNode> HelpNode::create(const std::string& dashboard, std::vector<std::string> screens,
    const SlotConfigData& config, const std::string& font)
{
    if (screens.empty())
        return nullptr;
    const std::shared_ptr<HelpNode> help(new HelpNode(config, font));
    help->m_screens = std::move(screens);
    help->m_pageView = ZoomView::create(View::get().visibleSize());
    help->m_pageView->setPosition(View::get().visibleOrigin());
    help->m_pageView->setScaleRange(1, kMaxZoom);
    help->addChild(help->m_pageView);
    if (!help->loadDashboard(dashboard))
        return nullptr;
    help->showPage(0);
    return help;
}

bool HelpNode::loadDashboard(const std::string& file)
{
    const auto dashboard = loadLayout(file);
    if (!dashboard) {
        log(LogLevel::Error, "", "HelpNode: loadDashboard: unable to load dashboard file: %s", file.c_str());
        return false;
    }
    if (!loadButtons(dashboard))
        return false;
    dashboard->setAnchor({0.5f, 0.5f});
    dashboard->setPosition({960, 540});
    addChild(dashboard, 2);
    return true;
}

bool HelpNode::loadButtons(const std::shared_ptr<Node>& dashboard)
{
    return configureButton(*dashboard, "button_help_back", Back)
        && configureButton(*dashboard, "button_help_return", Return)
        && configureButton(*dashboard, "button_help_next", Next);
}

void HelpNode::pressed(int tag)
{
    const int count = static_cast<int>(m_screens.size());
    switch (tag) {
    case Back:
        m_page = (m_page + count - 1) % count;
        playSound("sound_helpprev");
        return showPage(m_page);
    case Next:
        m_page = (m_page + 1) % count;
        playSound("sound_helpnext");
        return showPage(m_page);
    default: close();
    }
}

void HelpNode::showPage(int index)
{
    if (index < 0 || index >= static_cast<int>(m_screens.size()))
        return;
    m_pageView->setZoomScale(1);
    m_pageView->setContentOffset({0, 0});
    if (const auto old = m_pageView->getChildByName(kScreen))
        old->removeFromParent();
    const auto page = loadPicture(m_screens[static_cast<size_t>(index)]);
    if (!page)
        return; // The player can still turn on or leave.
    populatePaytable(*page);
    page->setName(kScreen);
    page->setAnchor({0.5f, 0.5f});
    page->setPosition({m_pageView->contentSize().width / 2, m_pageView->contentSize().height / 2});
    m_pageView->addChild(page);
}
