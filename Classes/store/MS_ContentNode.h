#pragma once

#include "store/MS_Node.h"

class ScrollView;

// What a page of the store is made from.
struct StorePage {
    std::weak_ptr<HUDMultistorePanel> store {};
    std::shared_ptr<ScrollView> scrollView {};
    std::shared_ptr<const ConfigManager> config {};
    std::string key {}; // The page's in the configuration.
};

// A page of the store. Built when the store opens, in its scroll view only while it is the shown one.
class MS_ContentNode : public MS_Node {
public:
    bool init() override;
    bool configurePanel(const std::shared_ptr<Node>& layout) final;
    void buttonListener(Widget& sender, WidgetEvent event) override;

    virtual void startScene() { } // The page is shown from now on.
    virtual void stopScene() { }
    Size getSceneSize() const { return m_sceneSize; } // 0 x 0 for one that needs no scrolling.

protected:
    MS_ContentNode(std::string kind, const StorePage& page);
    virtual bool configureScene(); // Subclasses call it first.

    const std::shared_ptr<Node>& scene() const { return m_scene; }
    const std::shared_ptr<Node>& tabPanel() const { return m_tabPanel; }
    std::shared_ptr<ScrollView> scrollView() const { return m_scrollView.lock(); } // Null once the store has gone.
    void setSceneSize(Size size); // The panel's too. What is longer than before is scrolled to its top.

private:
    std::weak_ptr<ScrollView> m_scrollView; // Holds the shown page.
    std::shared_ptr<Node> m_scene;
    std::shared_ptr<Node> m_tabPanel;
    Size m_sceneSize;
};
