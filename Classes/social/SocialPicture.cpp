#include "social/SocialPicture.h"

#include "engine/Http.h"
#include "engine/Sprite.h"
#include "engine/Texture.h"
#include "player/SocialNetwork.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr const char* kPicture = "picture";
}

void fillFrame(const std::shared_ptr<Node>& picture, const std::shared_ptr<Node>& frame)
{
    const Size size = frame->contentSize();
    picture->setScale(static_cast<float>(scaleToFill(picture->contentSize(), size)));
    picture->setAnchor({0.5f, 0.5f});
    picture->setPosition({size.width / 2, size.height / 2});
    frame->addChild(picture);
}

void showSocialPicture(const std::string& socialID, const std::shared_ptr<Node>& frame)
{
    if (socialID.empty() || socialID == "none" || !frame)
        return;
    const auto show = [weak = std::weak_ptr(frame)](const std::shared_ptr<const HttpResponse>& response) {
        const auto waiting = weak.lock();
        if (!waiting || !hasAnswered(response, "onHttpRequestCompleted"))
            return;
        if (const auto texture = Texture::createFromBytes(response->body))
            fillFrame(Sprite::create(texture), waiting);
    };
    Http::get(socialNetworkAddress(socialID, kPicture, {{"type", "square"}, {"height", "200"}}), kPicture, show);
}
