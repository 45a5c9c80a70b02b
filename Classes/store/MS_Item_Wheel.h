#pragma once

#include "store/MS_Item.h"

// One of the wheels, with a button for each pack of spins. Turns over to tell about the wheel.
class MS_Item_Wheel : public MS_Item {
public:
    static std::shared_ptr<MS_Item_Wheel> create(const MS_Node& page, const std::string& rowKey);

    bool configurePanel(const std::shared_ptr<Node>& layout) override;
    bool loadButtons(const std::shared_ptr<Node>& node) override;
    void buttonListener(Widget& sender, WidgetEvent event) override;
    void showInfo(bool isShown);

protected:
    MS_Item_Wheel(const MS_Node& page, const std::string& rowKey)
        : MS_Item("MS_Item_Wheel", page, rowKey)
    {
    }
    virtual bool loadProduct(); // The column of buy buttons.

private:
    bool showPicture();
    void loadInfo();

    std::vector<std::string> m_products; // By place in the column.
    std::shared_ptr<Node> m_info;
    std::shared_ptr<Node> m_column;
};
