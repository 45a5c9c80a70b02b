#include "widgets/StandalonePanel.h"

#include "base/Brand.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/Text.h"
#include "platform/PlatformLink.h"
#include "widgets/NodeHelpers.h"

StandalonePanel::StandalonePanel(const std::string& folder)
{
    Files::addSearchPath(PlatformLink::fullPathToFile(std::string(kBrand) + "/" + folder));
}

bool StandalonePanel::configureButton(const std::shared_ptr<Node>& layout, int tag, const std::string& name)
{
    const auto button = deepGetChildByName<Widget>(layout, name);
    if (!button) {
        log(LogLevel::Error, "", "StandalonePanel::configureButton: button not found: %s", name.c_str());
        return true;
    }
    m_widgets.bindButton(
        button, tag, whileAlive([this](Widget& sender, WidgetEvent event) { buttonListener(sender, event); }));
    return true;
}

void StandalonePanel::buttonListener(Widget& sender, WidgetEvent event)
{
    if (event != WidgetEvent::Ended)
        return;
    const auto bound = getButton(sender.tag());
    if (!bound || bound->isEnabled())
        buttonAction(sender.tag());
}

void StandalonePanel::buttonAction(int tag)
{
    log(LogLevel::Error, "", "ERROR: unknown button touched.  Tag: %d", tag);
}

bool StandalonePanel::configureLabel(const std::shared_ptr<Node>& layout, int tag, const std::string& name)
{
    return layout && m_widgets.bindLabel(layout, name, tag);
}

void StandalonePanel::setLabelString(int tag, const std::string& text)
{
    if (const auto label = m_widgets.label(tag))
        return label->setText(text);
    log(LogLevel::Error, "",
        "StandalonePanel::setLabelString: missing label tag: %d, unable to set label to string: %s", tag, text.c_str());
}
