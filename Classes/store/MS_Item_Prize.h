#pragma once

#include <memory>
#include <string>

#include "base/StateTimer.h"
#include "prizes/Prize.h"
#include "store/MS_Item.h"

// A prize for bells, of any kind. All its buttons open the prize's own popup, which redeems it.
class MS_Item_Prize : public MS_Item {
public:
    static std::shared_ptr<MS_Item_Prize> create(
        const MS_Node& page, const std::string& rowKey, const std::string& entry);

    bool configurePanel(const std::shared_ptr<Node>& layout) override;
    bool loadButtons(const std::shared_ptr<Node>& node) override;
    bool loadLabels(const std::shared_ptr<Node>& node) override;
    void buttonListener(Widget& sender, WidgetEvent event) override;

protected:
    MS_Item_Prize(const MS_Node& page, const std::string& rowKey, const std::string& entry);
    virtual void loadProduct();

private:
    void fitTitle();
    void showProduct() const;

    Prize m_prize;
    StateTimer m_tapTimer; // One tap a second, and none in the first.
};
