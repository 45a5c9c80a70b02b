#pragma once

#include "ContentFolder.h"
#include "desktop/InventedPlayers.h"
#include "engine/Http.h"
#include "popups/PopupTest.h"

// Ann of the social network, with her friends and the players on the boards.
class SocialTest : public PopupTest {
protected:
    SocialTest()
    {
        Http::setResponder([players = InventedPlayers(CONTENT_FOLDER "/social")](const std::string& url, auto&) {
            return std::make_shared<const HttpResponse>(players.answer(url));
        });
        PlatformLink::setFBID("1001");
        PlatformLink::setFBAccessToken("token-1001");
        PlatformLink::setFBLoginSuccess();
        data.loginFacebook(true);
    }
    ~SocialTest() override { Http::setResponder(nullptr); }
};
