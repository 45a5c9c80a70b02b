#include "store/MS_MyPrizesNode.h"

#include <iostream>

#include "engine/Log.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "platform/PlatformLink.h"
#include "prizes/GP_QR_Code.h"
#include "store/MS_Item_MyPrize.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr float kModule = 20;
constexpr int kCodeZ = 2;
constexpr float kRowDistance = 120;
constexpr float kCodeFromTop = 320; // Its middle.
constexpr float kFoot = 20;
constexpr size_t kDateLength = 10; // Without the time.

bool isWaiting(const MyPrize& prize) { return prize.receivedDate == "none"; }
}

std::shared_ptr<MS_MyPrizesNode> MS_MyPrizesNode::create(const StorePage& page)
{
    return initialised(new MS_MyPrizesNode(page));
}

bool MS_MyPrizesNode::configureScene()
{
    if (!MS_ContentNode::configureScene())
        return false;
    m_barcode = deepGetChildByName(tabPanel(), "barcode_node");
    if (!m_barcode) {
        log(LogLevel::Error, "", "MS_MyPrizesNode: missing barcode_node");
        return false;
    }
    if (const auto code = generateBarcode())
        m_barcode->addChild(code, kCodeZ);
    setSceneSize(scrollView()->innerSize());
    m_cursor = {0, -250};
    PlatformLink::getPlayerPrizes(std::static_pointer_cast<MS_MyPrizesNode>(shared_from_this()));
    return true;
}

void MS_MyPrizesNode::addPrizes(const std::vector<MyPrize>& prizes)
{
    Rect all {{0, 0}, scrollView()->contentSize()};
    const float scale = m_barcode->scale();
    for (const bool waits : {true, false}) {
        for (const MyPrize& prize : prizes) {
            const auto row = isWaiting(prize) == waits ? makeRow(prize) : nullptr;
            if (!row)
                continue;
            row->setAnchor({0.5F, 0.5F});
            m_cursor.y -= kRowDistance;
            row->setPosition(m_cursor);
            m_barcode->addChild(row);
            const auto panel = deepGetChildByName(row, "panel_item");
            const Size size = panel ? panel->boundingBox().size : Size {};
            all = all.united({{m_cursor.x * scale, (m_cursor.y - size.height / 2) * scale + m_barcode->position().y},
                {size.width * scale, size.height * scale}});
        }
    }
    all.size.height += kFoot;
    setSceneSize(all.size);
    m_barcode->setPosition({all.size.width / 2, all.size.height - kCodeFromTop});
}

std::shared_ptr<Node> MS_MyPrizesNode::makeRow(const MyPrize& prize) const
{
    return isWaiting(prize) ? MS_Item_MyPrize::create(file(".itemSceneFile"), prize.name, number(".maxWidth"))
                            : MS_Item_MyPrize::createRedeemed(file(".itemRedeemedSceneFile"), prize.name,
                                number(".maxRedeemedWidth"), prize.receivedDate.substr(0, kDateLength));
}

std::shared_ptr<Sprite> MS_MyPrizesNode::generateBarcode() const
{
    const std::string uuid = PlatformLink::getLocalStringForKey("UUID");
    if (uuid.empty()) {
        std::cout << "Missing UUID for Barcode" << std::endl;
        return nullptr;
    }
    std::cout << "Creating barcode for: " << uuid << std::endl;
    return createQRCode(uuid, kModule);
}
