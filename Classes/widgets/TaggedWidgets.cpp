#include "widgets/TaggedWidgets.h"

#include "base/MapValue.h"
#include "engine/Log.h"
#include "engine/Text.h"
#include "widgets/NodeHelpers.h"

void TaggedWidgets::bindButton(const std::shared_ptr<Widget>& button, int tag, Widget::Handler handler)
{
    button->setTag(tag);
    button->setHandler(std::move(handler));
    m_buttons[tag] = button;
}

std::shared_ptr<Text> TaggedWidgets::bindLabel(const std::shared_ptr<Node>& layout, const std::string& name, int tag)
{
    auto label = deepGetChildByName<Text>(layout, name);
    if (!label) {
        log(LogLevel::Error, "", "Error: Label %s not found", name.c_str());
        return nullptr;
    }
    label->setTag(tag);
    label->setShadow();
    m_labels[tag] = label;
    return label;
}

std::shared_ptr<Widget> TaggedWidgets::button(int tag) const { return valueAt(m_buttons, tag).lock(); }
std::shared_ptr<Text> TaggedWidgets::label(int tag) const { return valueAt(m_labels, tag).lock(); }
