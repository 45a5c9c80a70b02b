#pragma once

#include <memory>
#include <string>

#include "widgets/TaggedWidgets.h"

class WelcomeScene;

// Asks a player who chose to play as a guest once more, and offers the social login again.
class WelcomeGuestRUSure : public Node {
public:
    static std::shared_ptr<WelcomeGuestRUSure> create(const std::shared_ptr<WelcomeScene>& owner);

    virtual std::string getPanelFilename() const { return "popup_guest_rusure.csb"; }
    virtual bool configurePanel(const std::shared_ptr<Node>& root);
    virtual std::shared_ptr<Widget> findButton(const std::shared_ptr<Node>& node, const std::string& name) const;
    virtual bool loadButtons(const std::shared_ptr<Node>& panel);
    virtual bool configureButton(int tag, const std::shared_ptr<Widget>& button);
    virtual void buttonListener(Widget& sender, WidgetEvent event);
    virtual std::shared_ptr<Widget> getButton(int tag) const { return m_widgets.button(tag); }
    virtual void slideIn(); // Closes.
    virtual void slideOut(); // Opens.
    virtual bool loaded() const { return m_isLoaded; }
    virtual bool loadPanel();

private:
    explicit WelcomeGuestRUSure(const std::shared_ptr<WelcomeScene>& owner)
        : m_owner(owner)
    {
    }
    void showMask(int z);
    void choose(int loginState);

    std::weak_ptr<WelcomeScene> m_owner;
    std::shared_ptr<Node> m_mask; // Null while closed.
    bool m_isLoaded = false;
    TaggedWidgets m_widgets;
};
