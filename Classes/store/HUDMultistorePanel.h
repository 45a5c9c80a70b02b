#pragma once

#include <memory>
#include <vector>

#include "popups/HUDPanel.h"

class MS_ContentNode;
class ScrollView;

// The store: coin packs, wheel spins, prizes for bells and the player's own prizes, a page each. Every opening builds
// it afresh.
class HUDMultistorePanel : public HUDPanel {
public:
    static std::shared_ptr<HUDMultistorePanel> create(int tabId, int startPage);
    static void close(const std::weak_ptr<HUDMultistorePanel>& store); // It may be gone already.

    bool loadPanel(int tabId) override; // False when a page can't be built: a store in pieces helps nobody.
    std::string getPanelFilename() const override;
    bool configurePanel(const std::shared_ptr<Node>& layout) override;
    bool loadButtons(const std::shared_ptr<Node>& node) override;
    bool loadLabels(const std::shared_ptr<Node>& node) override;
    void buttonListener(Widget& sender, WidgetEvent event) override;
    void slideIn() override;

    bool showTab(int page);
    virtual Vec2 getScrollPos() const; // By which rows tell a tap from a drag.

protected:
    HUDMultistorePanel(int tabId, int startPage);

private:
    bool loadTabs();
    void showBalances();
    bool showBadge(const std::shared_ptr<Node>& layout);
    void openVIPDetail();

    int m_startPage;
    std::shared_ptr<const ConfigManager> m_store;
    std::shared_ptr<ScrollView> m_scrollView;
    std::vector<std::shared_ptr<MS_ContentNode>> m_pages; // In the order of their buttons.
};
