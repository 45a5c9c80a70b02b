#include "shell/StandalonePanel.h"

#include "platform/PlatformLink.h"
#include "shell/Brand.h"
#include "shell/NodeHelpers.h"

#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/Text.h"

StandalonePanel::StandalonePanel(const std::string& folder)
{
    Files::addSearchPath(PlatformLink::fullPathToFile(std::string(kBrand) + "/" + folder));
}

bool StandalonePanel::configureButton(const std::shared_ptr<Node>& layout, int tag, const std::string& name)
{
    const auto button = deepGetChildByName<Widget>(layout, name);
    if (!button) {
        log("StandalonePanel::configureButton: button not found: %s", name.c_str());
        return true;
    }
    button->setTag(tag);
    button->setHandler(whileAlive([this](Widget& sender, WidgetEvent event) { buttonListener(sender, event); }));
    m_buttons[tag] = button;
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

void StandalonePanel::buttonAction(int tag) { log("ERROR: unknown button touched.  Tag: %d", tag); }

std::shared_ptr<Widget> StandalonePanel::getButton(int tag) const
{
    const auto found = m_buttons.find(tag);
    return found == m_buttons.end() ? nullptr : found->second.lock();
}

bool StandalonePanel::configureLabel(const std::shared_ptr<Node>& layout, int tag, const std::string& name)
{
    if (!layout)
        return false;
    const auto label = deepGetChildByName<Text>(layout, name);
    if (!label) {
        log("Error: Label %s not found", name.c_str());
        return false;
    }
    label->setTag(tag);
    label->setShadow({0, 0, 0, 255}, {2, -2});
    m_labels[tag] = label;
    return true;
}

void StandalonePanel::setLabelString(int tag, const std::string& text)
{
    const auto found = m_labels.find(tag);
    if (const auto label = found == m_labels.end() ? nullptr : found->second.lock())
        return label->setText(text);
    log("StandalonePanel::setLabelString: missing label tag: %d, unable to set label to string: %s", tag, text.c_str());
}
