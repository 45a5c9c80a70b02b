#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "engine/Widget.h"
#include "widgets/TaggedWidgets.h"

// A panel made of one animated layout file: the base of everything that pops up over a screen. Its buttons and labels
// are known by name in the layout and by number in the code; each kind of panel adds its own.
class LayoutPanel : public Node {
public:
    virtual bool loaded() const { return m_isLoaded; }
    virtual std::string getPanelFilename() const { return ""; }

    virtual std::shared_ptr<Widget> findButton(const std::shared_ptr<Node>& node, const std::string& name) const;
    virtual bool loadButtons(const std::shared_ptr<Node>&) { return true; }
    virtual bool configureButton(int tag, const std::shared_ptr<Widget>& button); // Null changes nothing. Always true.
    virtual void buttonListener(Widget& sender, WidgetEvent event) = 0; // Hears every bound button.
    virtual std::shared_ptr<Widget> getButton(int tag) const { return m_widgets.button(tag); }

    virtual bool loadLabels(const std::shared_ptr<Node>& node) { return node != nullptr; }
    virtual bool configureLabel(const std::shared_ptr<Node>& node, const std::string& name, int tag);
    virtual void setLabelString(int tag, const std::string& text, int maxWidth); // Shrinks to the width if above 0.
    virtual std::shared_ptr<Text> getLabel(int tag) const { return m_widgets.label(tag); }

protected:
    enum class Binding { Optional, Required };

    explicit LayoutPanel(std::string kind) // The class that log lines name.
        : m_kind(std::move(kind))
    {
    }
    const std::string& kind() const { return m_kind; }
    virtual bool configurePanel(const std::shared_ptr<Node>& layout) = 0;
    // Builds the layout, lets configurePanel() bind it and shows it. False, with a log line, without a file that can be
    // shown; with a required binding also when configurePanel() says no.
    bool loadLayoutFile(const std::string& file, Binding binding);
    void popIn(float fromScale, float seconds, float toScale = 1); // With a swing beyond its size.
    void shrinkAway(float toScale, float seconds); // Then leaves its parent.
    static uint32_t playAppSound(const char* file); // One that the app brings. Its index.

private:
    TaggedWidgets m_widgets;
    std::string m_kind;
    bool m_isLoaded = false;
};
