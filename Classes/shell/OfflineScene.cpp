#include "shell/OfflineScene.h"

#include <cstdio>

#include "engine/Sprite.h"
#include "engine/Texture.h"
#include "engine/View.h"
#include "platform/PlatformLink.h"
#include "widgets/NodeHelpers.h"
#include "widgets/QrTexture.h"

namespace {
constexpr float kBarcodeX = 320; // From the left edge of what the player sees.
constexpr float kMessageX = 1208; // In the middle of what the code leaves free, on every screen.
constexpr float kModuleSize = 20;
}

OfflineScene::OfflineScene()
    : SystemScene("button_reset", resetToSignIn)
{
}

bool OfflineScene::init()
{
    if (!setupLayers())
        return false;
    setName("OfflineScene");
    const auto layout = loadCentredLayout("OfflineScene.csb");
    if (!layout)
        return false;
    loadButtons(layout);
    getActionLayer()->addChild(layout);
    showBarcode();
    return true;
}

void OfflineScene::showBarcode()
{
    const std::string id = PlatformLink::getLocalStringForKey("UUID");
    if (id.empty()) {
        std::printf("Missing UUID for Barcode\n");
        return;
    }
    std::printf("Creating barcode for: %s\n", id.c_str());
    const auto place = deepGetChildByName(std::static_pointer_cast<Node>(shared_from_this()), "node_barcode");
    if (!place) {
        std::printf("OfflineScene, unable to find barcode_node\n");
        return;
    }
    const auto texture = qrTexture(id);
    const auto code = texture ? Sprite::create(texture) : nullptr;
    if (!code)
        return;
    place->setX(View::get().visibleOrigin().x + kBarcodeX);
    place->setVisible(true);
    if (const auto message = place->parent()->getChildByName("node_message"))
        message->setX(kMessageX);
    texture->setPixelExact(true);
    code->setScale(kModuleSize);
    place->addChild(code);
}
