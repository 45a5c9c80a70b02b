#pragma once

#include "hud/ScreenCover.h"
#include "widgets/LayoutPanel.h"

class ConfigManager;

// The base of the HUD's tab panels and of its popups. Whoever opens one adds it to the HUD, blocks the touches
// below and calls slideOut().
class HUDPanel : public LayoutPanel, public ScreenCover {
public:
    static std::shared_ptr<HUDPanel> create(int tabId); // A layout with a close button and nothing else.

    virtual bool loadPanel(int tabId); // The tab's layout file, else the class's own.
    bool configurePanel(const std::shared_ptr<Node>& layout) override; // The panel loads whatever this answers.
    bool loadButtons(const std::shared_ptr<Node>& node) override; // Runs twice: on the layout, then on "tab_panel".
    bool configureButton(int tag, const std::shared_ptr<Widget>& button) override;
    void buttonListener(Widget& sender, WidgetEvent event) override;

    virtual void slideOut(); // Opens.
    virtual void slideIn() { beginClosing(); } // Closes.
    virtual void tapOut(); // A tap beside the panel.
    bool isClosing() const { return m_isClosing; }
    bool isOpen() const override { return isOnStage() && !m_isClosing; }

protected:
    explicit HUDPanel(int tabId);
    // Bares what lies below, shrinks and leaves. True for the first closing only: what follows from it happens once.
    bool beginClosing(float seconds = 0.4f);
    static bool isSocialPlayer(); // Signed in with the social network now.
    void swingOpen();
    void playOpeningSound() const;
    const ConfigManager& config() const { return *m_config; } // The HUD's.
    const std::shared_ptr<Node>& panel() const { return m_panel; } // "tab_panel"; null when the layout has none.
    const std::string& assetPath() const { return m_assetPath; }
    int tabId() const { return m_tabId; }

private:
    std::shared_ptr<const ConfigManager> m_config;
    std::shared_ptr<Node> m_panel;
    std::string m_assetPath;
    int m_tabId;
    bool m_isClosing = false;
};
