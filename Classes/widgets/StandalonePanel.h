#pragma once

#include <memory>
#include <string>

#include "widgets/TaggedWidgets.h"

// The base of self-contained popups with layouts in a content folder of their own, outside the HUD's panels.
class StandalonePanel : public Node {
public:
    virtual bool loadButtons(const std::shared_ptr<Node>&) { return true; }
    virtual bool configureButton(const std::shared_ptr<Node>& layout, int tag, const std::string& name); // Always true.
    virtual void removeButton(int tag) { m_widgets.forgetButton(tag); } // The widget stays in the layout.
    virtual void buttonListener(Widget& sender, WidgetEvent event);
    virtual void buttonAction(int tag);
    virtual std::shared_ptr<Widget> getButton(int tag) const { return m_widgets.button(tag); }

    virtual bool loadLabels(const std::shared_ptr<Node>& layout) { return layout != nullptr; }
    virtual bool configureLabel(const std::shared_ptr<Node>& layout, int tag, const std::string& name);
    virtual void removeLabel(int tag) { m_widgets.forgetLabel(tag); }
    virtual void setLabelString(int tag, const std::string& text);

protected:
    explicit StandalonePanel(const std::string& folder); // Its files are found by bare name from now on.

private:
    TaggedWidgets m_widgets;
};
