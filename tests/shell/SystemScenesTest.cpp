#include <SDL_image.h>
#include <gmock/gmock.h>
#include <zbar.h>

#include "base/ConfigManager.h"
#include "cloud/LocalCloud.h"
#include "engine/Director.h"
#include "engine/Driver.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "shell/GameApplication.h"
#include "shell/LockoutScene.h"
#include "support/Managed.h"

namespace {
// What a reader of QR codes makes of a picture; "" without a code.
std::string readCode(const std::string& file)
{
    SDL_Surface* loaded = IMG_Load(file.c_str());
    SDL_Surface* picture = SDL_ConvertSurfaceFormat(loaded, SDL_PIXELFORMAT_RGBA32, 0);
    SDL_FreeSurface(loaded);
    zbar::Image image(picture->w, picture->h, "Y800", nullptr, 0);
    std::vector<uint8_t> greys;
    for (int y = 0; y < picture->h; ++y)
        for (int x = 0; x < picture->w; ++x)
            greys.push_back(static_cast<const uint8_t*>(picture->pixels)[y * picture->pitch + x * 4 + 1]);
    SDL_FreeSurface(picture);
    image.set_data(greys.data(), greys.size());
    zbar::ImageScanner scanner;
    scanner.scan(image);
    const auto first = image.symbol_begin();
    return first == image.symbol_end() ? "" : first->get_data();
}
}

TEST(SystemScenesTest, ShowThePlayersCodeOffline)
{
    const std::string id = "01234567-89AB-CDEF-0123-456789ABCDEF";
    Driver driver;
    PlatformLink::saveLocalStringForKey(id, "UUID");
    PlatformLink::saveLocalIntForKey(loginStateGuest, "loginState");
    GameApplication::showOffline();
    const auto scene = Director::get().runningScene();
    GameApplication::showOffline();
    EXPECT_EQ(Director::get().runningScene(), scene);

    const std::string picture = PlatformLink::getFilesPath() + "/offline.png";
    ASSERT_TRUE(driver.shot(picture));
    EXPECT_EQ(readCode(picture), id);

    EXPECT_TRUE(driver.tap("button_reset"));
    EXPECT_EQ(PlatformLink::getLocalIntForKey("loginState"), loginStateNone);
    driver.run(1);
    EXPECT_EQ(Director::get().runningScene()->name(), "WelcomeScene");
}

TEST(SystemScenesTest, SendALockedOutVersionToItsStore)
{
    Driver driver;
    GameApplication::getConfigManager()->loadConfigString(R"({"URLRateUs": "https://store.example/lumevale"})");
    Director::get().runScene(LockoutScene::create());
    Managed::calls();
    EXPECT_TRUE(driver.tap("button_store"));
    driver.settle();
    EXPECT_THAT(Managed::calls(), testing::Contains(testing::HasSubstr("https://store.example/lumevale")));
}

TEST(SystemScenesTest, ReportTheErrorsOfSocialPlayersOnly)
{
    Driver driver;
    const auto reports = [&] {
        driver.settle();
        int count = 0;
        for (const auto& call : LocalCloud::current()->calls())
            count += call.name.ends_with("logFatalError");
        return count;
    };
    GameApplication::showFatalError("loading", 1, "Technical", "Unable to load.");
    EXPECT_EQ(reports(), 0);
    PlatformLink::setFBID("1001");
    GameApplication::showFatalError("loading", 1, "Technical", "Unable to load.");
    EXPECT_EQ(reports(), 1);
}
