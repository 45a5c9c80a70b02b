#include <gmock/gmock.h>

#include "engine/Slider.h"
#include "popups/PopupTest.h"
#include "support/Managed.h"
#include "widgets/NodeHelpers.h"

using testing::Contains;

TEST_F(PopupTest, SettingsOpenPages)
{
    for (const std::string page : {"like", "rate", "help", "support"}) {
        open(HUDTabSettings);
        Managed::calls();
        stage.tap("button_" + page);
        EXPECT_THAT(Managed::calls(), Contains("HostActivity.openWebPage(https://lumevale.example/" + page + ")"));
        stage.run(0.6f);
    }
}

// The login state that the welcome scene starts by. Nothing else happens before that scene.
class SettingsSignInTest : public PopupTest {
protected:
    long stateAfter(LoginState before, const std::string& button)
    {
        data.setLoginState(before);
        PlatformLink::setFBLoginSuccess();
        open(HUDTabSettings);
        stage.tap(button);
        EXPECT_FALSE(PlatformLink::isLoggedIn());
        return data.getLoginState();
    }
};

TEST_F(SettingsSignInTest, SignsIn) { EXPECT_EQ(stateAfter(loginStateGuest, "button_fblogin"), loginStateFacebook); }
TEST_F(SettingsSignInTest, SignsOut) { EXPECT_EQ(stateAfter(loginStateFacebook, "button_fblogout"), loginStateNone); }

TEST_F(PopupTest, SettingsKeepSpeedAndVolume)
{
    data.setSpinStyle(0);
    data.setMasterVolume(80);
    open(HUDTabSettings);
    const auto isOffered
        = [&](const char* button) { return deepGetChildByName<Widget>(hud.getHUDNode(), button)->isEnabled(); };
    EXPECT_FALSE(isOffered("button_style_normal"));
    stage.tap("button_style_ultra");
    EXPECT_EQ(data.getSpinStyle(), 2);
    EXPECT_TRUE(isOffered("button_style_normal"));
    EXPECT_FALSE(isOffered("button_style_ultra"));

    const auto slider = deepGetChildByName<Slider>(hud.getHUDNode(), "slider_volume");
    EXPECT_EQ(slider->percent(), 80);
    stage.tap(slider->toWorld({slider->contentSize().width * 0.3f, slider->contentSize().height / 2}));
    EXPECT_EQ(data.getMasterVolume(), 30);
    EXPECT_EQ(PlatformLink::getLocalIntForKey("masterVolume"), 70);
}
