#pragma once

#include <map>
#include <memory>
#include <string>

#include "engine/Widget.h"

class Text;

// The widgets that a screen or a panel has bound, by the numbers that the game gives them. A number that nothing is
// bound to is null, and so is a widget that has gone.
class TaggedWidgets {
public:
    void bindButton(const std::shared_ptr<Widget>& button, int tag, Widget::Handler handler);
    std::shared_ptr<Text> bindLabel(const std::shared_ptr<Node>& layout, const std::string& name, int tag); // Or null.

    std::shared_ptr<Widget> button(int tag) const;
    std::shared_ptr<Text> label(int tag) const;
    void forgetButton(int tag) { m_buttons.erase(tag); } // It stays in the layout, and wired.
    void forgetLabel(int tag) { m_labels.erase(tag); }

private:
    std::map<int, std::weak_ptr<Widget>> m_buttons;
    std::map<int, std::weak_ptr<Text>> m_labels;
};
