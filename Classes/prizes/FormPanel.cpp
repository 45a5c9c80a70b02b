#include "prizes/FormPanel.h"

#include "engine/TextField.h"
#include "player/DataManager.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr int kFirstTag = GenericPanel::kCloseTag + 1;
constexpr float kScreenHeight = 1080;
constexpr float kTopGap = 6;

void enable(const std::shared_ptr<Widget>& widget, bool isEnabled)
{
    if (!widget)
        return;
    widget->setEnabled(isEnabled);
    widget->setBright(isEnabled);
}
}

std::string FormPanel::storedText(const std::string& profileKey) const
{
    return DataManager::getInstance()->getProfileData(profileKey);
}

std::string FormPanel::fieldText(size_t place) const
{
    const auto field = getField(kFirstTag + static_cast<int>(place));
    return field ? field->text() : "";
}

bool FormPanel::configurePanel(const std::shared_ptr<Node>& layout)
{
    if (!GenericPanel::configurePanel(layout))
        return false;
    int tag = kFirstTag;
    for (const Field& field : m_fields)
        setFieldString(tag++, storedText(field.profileKey), 0);
    confirmFields(panelRoot()); // Who has filled it in before has nothing to type.
    return true;
}

bool FormPanel::loadButtons(const std::shared_ptr<Node>& node)
{
    GenericPanel::loadButtons(node);
    const auto ok = findButton(node, "button_ok");
    enable(ok, false);
    return configureButton(okTag(), ok);
}

bool FormPanel::loadFields(const std::shared_ptr<Node>& node)
{
    int tag = kFirstTag;
    for (const Field& field : m_fields) {
        configureField(node, field.name, tag);
        const auto input = getField(tag++);
        if (input && field.isValid)
            input->setHandler(whileAlive([this](Widget&, WidgetEvent event) {
                if (event == WidgetEvent::TextInserted || event == WidgetEvent::TextDeleted)
                    confirmFields(panelRoot());
            }));
    }
    return true;
}

void FormPanel::confirmFields(const std::shared_ptr<Node>& panel)
{
    bool isComplete = true;
    for (size_t place = 0; place < m_fields.size(); ++place) {
        const Field& field = m_fields[place];
        if (!field.isValid)
            continue;
        const bool isValid = field.isValid(fieldText(place));
        if (*field.checkMark != 0)
            enable(panel->getChildByName<Widget>(field.checkMark), isValid);
        isComplete = isComplete && isValid;
    }
    enable(panel->getChildByName<Widget>("button_ok"), isComplete);
    show(panel->getChildByName("label_valid"), !isComplete);
}

void FormPanel::buttonListener(Widget& sender, WidgetEvent event)
{
    if (isClosing() || event != WidgetEvent::Ended || sender.tag() != okTag())
        return GenericPanel::buttonListener(sender, event);
    onConfirmed();
}

// At the top of the screen: the keyboard covers the rest.
void FormPanel::presentPanel()
{
    if (loaded())
        setY(kScreenHeight - panelSize().height / 2 - kTopGap);
    GenericPanel::presentPanel();
}

void FormPanel::panelPresented()
{
    GenericPanel::panelPresented();
    if (const auto first = getField(kFirstTag))
        first->attachKeyboard();
}
