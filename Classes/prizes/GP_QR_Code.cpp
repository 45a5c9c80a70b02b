#include "prizes/GP_QR_Code.h"

#include "engine/Panel.h"
#include "engine/Sprite.h"
#include "engine/Texture.h"
#include "engine/View.h"
#include "player/DataManager.h"
#include "widgets/NodeHelpers.h"
#include "widgets/QrTexture.h"

namespace {
constexpr float kModule = 30;
constexpr float kLeftGap = 50;
constexpr float kMargin = 3; // Modules: scanners need a light one.
constexpr Size kScreen {1920, 1080};
constexpr Color4 kLight {250, 250, 250, 255};
}

std::shared_ptr<Sprite> createQRCode(const std::string& text, float scale)
{
    const auto texture = qrTexture(text);
    const auto code = Sprite::create(texture);
    if (!code)
        return nullptr;
    texture->setPixelExact(true);
    code->setScale(scale);
    const Size size = code->contentSize();
    const auto paper = Panel::create({size.width + 2 * kMargin, size.height + 2 * kMargin});
    paper->setFill({255, 255, 255, 255});
    paper->setPosition({-kMargin, -kMargin});
    code->addChild(paper, -1);
    return code;
}

std::shared_ptr<GP_QR_Code> GP_QR_Code::create(const std::string& folder, Vec2 position)
{
    return initialised(new GP_QR_Code(folder, position));
}

bool GP_QR_Code::configurePanel(const std::shared_ptr<Node>& layout)
{
    if (!GenericPanel::configurePanel(layout))
        return false;
    layout->setPosition({0, 0});
    for (const std::shared_ptr<Node>& node : {panelRoot(), std::static_pointer_cast<Node>(getButton(kCloseTag))}) {
        if (!node)
            continue;
        node->setContentSize(kScreen);
        node->setAnchor({0, 0});
        node->setPosition({0, 0});
    }
    if (const auto paper = std::dynamic_pointer_cast<Panel>(panelRoot()))
        paper->setFill(kLight);
    if (!deepGetChildByName(panelRoot(), "qr_node"))
        return true;
    if (const auto code = createQRCode(DataManager::getInstance()->getPlayerUUID(), kModule)) {
        const View& view = View::get();
        code->setAnchor({0, 0.5F});
        code->setPosition({view.visibleOrigin().x + kLeftGap, view.visibleOrigin().y + view.visibleSize().height / 2});
        panelRoot()->addChild(code);
    }
    return true;
}
