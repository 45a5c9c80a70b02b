#pragma once

#include <memory>
#include <string>

#include "widgets/LayoutPanel.h"

class WelcomeScene;

// Asks a player who chose to play as a guest once more, and offers the social login again.
class WelcomeGuestRUSure : public LayoutPanel {
public:
    static std::shared_ptr<WelcomeGuestRUSure> create(const std::shared_ptr<WelcomeScene>& owner);

    std::string getPanelFilename() const override { return "popup_guest_rusure.csb"; }
    virtual bool loadPanel();
    bool configurePanel(const std::shared_ptr<Node>& root) override;
    bool loadButtons(const std::shared_ptr<Node>& panel) override;
    void buttonListener(Widget& sender, WidgetEvent event) override;
    virtual void slideIn(); // Closes.
    virtual void slideOut(); // Opens.

private:
    explicit WelcomeGuestRUSure(const std::shared_ptr<WelcomeScene>& owner)
        : LayoutPanel("WelcomeGuestRUSure")
        , m_owner(owner)
    {
    }
    void showMask(int z);
    void choose(int loginState);

    std::weak_ptr<WelcomeScene> m_owner;
    std::shared_ptr<Node> m_mask; // Null while closed.
};
