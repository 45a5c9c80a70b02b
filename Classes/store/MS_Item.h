#pragma once

#include "store/MS_Node.h"

// A row of one of the store's pages: one of its goods.
class MS_Item : public MS_Node {
public:
    bool init() override;
    bool configurePanel(const std::shared_ptr<Node>& layout) override;
    std::shared_ptr<Widget> findButton(const std::shared_ptr<Node>& node, const std::string& name) const override;
    void buttonListener(Widget& sender, WidgetEvent event) override;
    const std::shared_ptr<Node>& itemPanel() const { return m_itemPanel; } // Its size in the page. May be null.

protected:
    MS_Item(std::string kind, const MS_Node& page, std::string rowKey);
    virtual void trackScrolling(WidgetEvent event); // Hears every event of a button that has to know a tap.
    bool hasScrolled() const; // Since the finger came down: it has dragged the list.

    const std::shared_ptr<Node>& product() const { return m_product; }

private:
    Vec2 scrollPosition() const;

    std::shared_ptr<Node> m_product;
    std::shared_ptr<Node> m_itemPanel;
    Vec2 m_touchStart;
};
