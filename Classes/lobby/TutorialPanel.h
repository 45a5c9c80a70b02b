#pragma once

#include "popups/HUDPanel.h"

// The base of the tutorials: a whole layout that pops up without sound, without making the HUD busy and without a place
// in the queue. The tab table names its file.
class TutorialPanel : public HUDPanel {
public:
    bool loadPanel(int tabId) override;
    bool configurePanel(const std::shared_ptr<Node>& layout) override;
    void slideOut() override;
    void slideIn() override;

protected:
    using HUDPanel::HUDPanel;
};

class TutorialPanelLobby : public TutorialPanel {
public:
    static std::shared_ptr<TutorialPanelLobby> create(int tabId) { return initialised(new TutorialPanelLobby(tabId)); }

protected:
    using TutorialPanel::TutorialPanel;
};

class TutorialPanelPlay : public TutorialPanel {
public:
    static std::shared_ptr<TutorialPanelPlay> create(int tabId) { return initialised(new TutorialPanelPlay(tabId)); }

protected:
    using TutorialPanel::TutorialPanel;
};
