#include "store/MS_Item_MyPrize.h"

#include "engine/Layout.h"
#include "engine/Text.h"
#include "widgets/NodeHelpers.h"

namespace {
std::shared_ptr<Text> label(const std::shared_ptr<Node>& row, const char* name, const std::string& text)
{
    auto label = deepGetChildByName<Text>(row, name);
    if (!label)
        return nullptr;
    label->setShadow();
    label->setText(text);
    return label;
}
}

std::shared_ptr<MS_Item_MyPrize> MS_Item_MyPrize::create(const std::string& file, const std::string& name, int maxWidth)
{
    const auto row = initialised(new MS_Item_MyPrize);
    const auto layout = loadLayout(file);
    if (!layout)
        return nullptr;
    row->addChild(layout);
    if (const auto title = label(row, "label_item", name))
        resizeLabel(*title, static_cast<float>(maxWidth));
    return row;
}

std::shared_ptr<MS_Item_MyPrize> MS_Item_MyPrize::createRedeemed(
    const std::string& file, const std::string& name, int maxWidth, const std::string& date)
{
    auto row = create(file, name, maxWidth);
    if (row)
        label(row, "label_date", date);
    return row;
}
