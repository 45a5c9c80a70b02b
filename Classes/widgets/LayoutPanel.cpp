#include "widgets/LayoutPanel.h"

#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/Text.h"
#include "platform/PlatformLink.h"
#include "widgets/NodeHelpers.h"

std::shared_ptr<Widget> LayoutPanel::findButton(const std::shared_ptr<Node>& node, const std::string& name) const
{
    auto button = deepGetChildByName<Widget>(node, name);
    if (!button)
        log(LogLevel::Error, "", "%s::findButton: failed to find button: %s", m_kind.c_str(), name.c_str());
    return button;
}

bool LayoutPanel::configureButton(int tag, const std::shared_ptr<Widget>& button)
{
    if (button)
        m_widgets.bindButton(
            button, tag, whileAlive([this](Widget& sender, WidgetEvent event) { buttonListener(sender, event); }));
    return true;
}

bool LayoutPanel::configureLabel(const std::shared_ptr<Node>& node, const std::string& name, int tag)
{
    return node && m_widgets.bindLabel(node, name, tag);
}

void LayoutPanel::setLabelString(int tag, const std::string& text, int maxWidth)
{
    const auto label = getLabel(tag);
    if (!label)
        return;
    label->setText(text);
    if (maxWidth > 0)
        resizeLabel(*label, static_cast<float>(maxWidth));
}

bool LayoutPanel::loadLayoutFile(const std::string& file, Binding binding)
{
    m_isLoaded = false;
    if (!Files::exists(file)) {
        log(LogLevel::Error, "", "loadPanel: Error: can't find panel file: %s", file.c_str());
        return false;
    }
    const auto layout = loadAnimatedLayout(file);
    if (!layout) {
        log(LogLevel::Error, "", "loadPanel: unable to load panel: %s", file.c_str());
        return false;
    }
    if (!configurePanel(layout) && binding == Binding::Required)
        return false;
    addChild(layout);
    return m_isLoaded = true;
}

void LayoutPanel::popIn(float fromScale, float seconds, float toScale)
{
    ignoreFirstTaps(*this);
    setScale(fromScale);
    runAction(Action::ease(Ease::BackOut, Action::scaleTo(seconds, toScale)));
}

void LayoutPanel::shrinkAway(float toScale, float seconds)
{
    closePopup(*this, Action::ease(Ease::BackIn, Action::scaleTo(seconds, toScale)));
}

uint32_t LayoutPanel::playAppSound(const char* file)
{
    return PlatformLink::playSoundFile("HUD", "", "", file, "", 1, false);
}
