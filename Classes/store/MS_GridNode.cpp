#include "store/MS_GridNode.h"

#include "base/ConfigManager.h"
#include "engine/Log.h"
#include "engine/ScrollView.h"
#include "store/MS_Item.h"

bool MS_GridNode::configureScene()
{
    if (!MS_ContentNode::configureScene())
        return false;
    const auto rows = Node::create();
    tabPanel()->addChild(rows);
    const Size panel = tabPanel()->contentSize();
    const auto gap = static_cast<float>(number(".productSpacing"));
    const auto lineGap = static_cast<float>(number(".productVSpacing"));
    Rect all {scrollView()->innerPosition(), scrollView()->innerSize()};
    Rect filled;
    Vec2 cursor {0, panel.height};
    bool isFirst = true; // In its line.
    for (const std::string& entry : texts(".products")) {
        const auto row = makeRow(entry);
        if (!row)
            return false;
        const Size size = row->itemPanel()->contentSize();
        if (cursor.x + size.width > panel.width) { // The gap may stick out.
            cursor = {0, cursor.y - size.height - lineGap};
            isFirst = true;
        }
        if (!isFirst)
            cursor.x += gap;
        const Vec2 place {cursor.x, cursor.y - size.height};
        row->setPosition(place);
        rows->addChild(row);
        const Rect taken {place, row->itemPanel()->boundingBox().size};
        all = all.united(taken);
        filled = filled.united(taken);
        cursor.x += size.width;
        isFirst = false;
    }
    setSceneSize(all.size);
    rows->setPosition(
        {(panel.width - filled.size.width) / 2, all.size.height > panel.height ? all.size.height - panel.height : 0});
    return true;
}

std::shared_ptr<MS_Item> MS_GridNode::makeRow(const std::string& entry)
{
    const std::string rowKey = key() + "." + entry;
    const auto row = getItemTemplate(config().getString(rowKey + ".kind"), rowKey, entry);
    if (!row)
        log(LogLevel::Error, "", "%s: missing productNode for %s", kind().c_str(), rowKey.c_str());
    else if (!row->itemPanel())
        log(LogLevel::Error, "", "%s: missing item_panel in productNode: %s", kind().c_str(), rowKey.c_str());
    return row && row->itemPanel() ? row : nullptr;
}
