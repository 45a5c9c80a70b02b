#include "store/MS_ContentNode.h"

#include <utility>

#include "engine/Log.h"
#include "engine/ScrollView.h"
#include "widgets/NodeHelpers.h"

MS_ContentNode::MS_ContentNode(std::string kind, const StorePage& page)
    : MS_Node(std::move(kind), page.store, page.config, page.key)
    , m_scrollView(page.scrollView)
{
}

bool MS_ContentNode::init() { return MS_Node::init() && loadLayoutFile(file(".sceneFile"), Binding::Required); }

bool MS_ContentNode::configurePanel(const std::shared_ptr<Node>& layout)
{
    m_scene = layout;
    m_tabPanel = deepGetChildByName(layout, "tab_panel");
    if (!m_tabPanel) {
        log(LogLevel::Error, "", "MS_ContentNode: missing tab_panel");
        return false;
    }
    setName("tabContent");
    return configureScene();
}

bool MS_ContentNode::configureScene() { return loadButtons(m_scene) && loadLabels(m_scene); }

void MS_ContentNode::buttonListener(Widget& sender, WidgetEvent event)
{
    if (event == WidgetEvent::Ended)
        log(LogLevel::Error, "", "ERROR: MS_ContentNode:: unknown Tab touched.  Tag: %d", sender.tag());
}

void MS_ContentNode::setSceneSize(Size size)
{
    m_sceneSize = size;
    m_tabPanel->setContentSize(size);
    const auto list = scrollView();
    if (!parent() || !list) // Not the shown page.
        return;
    list->setInnerSize(size);
    list->jumpToTop();
}
