#include "support/Managed.h"

#include <fstream>

#include <aws/core/client/ClientConfiguration.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <jni.h>

#include "desktop/JavaMachine.h"
#include "engine/Files.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "support/MachineOptions.h"
#include "support/TestLog.h"

using testing::ElementsAre;

TEST(DeviceStoreTest, KeepsValuesOfEveryKind)
{
    EXPECT_EQ(PlatformLink::getLocalIntForKey("level"), 0);
    EXPECT_EQ(PlatformLink::getLocalStringForKey("name"), "");
    PlatformLink::saveLocalIntForKey(-5, "level");
    PlatformLink::saveLocalDoubleForKey(0.25, "share");
    PlatformLink::saveLocalStringForKey("Zoë", "name");
    EXPECT_EQ(PlatformLink::getLocalIntForKey("level"), -5);
    EXPECT_EQ(PlatformLink::getLocalDoubleForKey("share"), 0.25);
    EXPECT_EQ(PlatformLink::getLocalStringForKey("name"), "Zoë");
    PlatformLink::saveLocalStringForKey("Zoë 🎰 \xF0\x9F!", "name"); // One whole and one cut in two.
    EXPECT_EQ(PlatformLink::getLocalStringForKey("name"), "Zoë 🎰 \uFFFD!");
    PlatformLink::exitToURL("🎰");
    EXPECT_THAT(Managed::calls(), testing::Contains("HostActivity.openWebPage(🎰)"));
}

TEST(DeviceStoreTest, KeepsWhatIsReadableForTheNextStart)
{
    PlatformLink::saveLocalStringForKey("guest", "GuestUUID");
    std::ofstream(PlatformLink::getFilesPath() + "/../store.properties", std::ios::app) << "damaged=\\u00zz";

    JNIEnv* machine = javaEnvironment();
    const jclass store = machine->FindClass("com/kavrel/manager/Store");
    const jobject values
        = machine->CallStaticObjectMethod(store, machine->GetStaticMethodID(store, "read", "()Ljava/util/Properties;"));
    ASSERT_FALSE(machine->ExceptionCheck());
    const jmethodID contains
        = machine->GetMethodID(machine->GetObjectClass(values), "containsValue", "(Ljava/lang/Object;)Z");
    EXPECT_TRUE(machine->CallBooleanMethod(values, contains, machine->NewStringUTF("guest")));
}

TEST(DeviceStoreTest, ForgetsVersionsButNoKeys)
{
    PlatformLink::saveLocalStringForKey("guest", "GuestUUID");
    PlatformLink::setVersionForFile("7", "hudVersion");
    EXPECT_EQ(PlatformLink::getVersionForFile("hudVersion"), "7");
    PlatformLink::resetVersionData();
    EXPECT_EQ(PlatformLink::getVersionForFile("hudVersion"), "");
    EXPECT_EQ(PlatformLink::getLocalStringForKey("GuestUUID"), "guest");
}

TEST(ManagedCallsTest, PassesAnalyticsOn)
{
    Managed::calls();
    PlatformLink::analyticsPlayGame("CoralDrift", 5'000'000'000, 2, 3, 4);
    PlatformLink::analyticsLevelUp(12);
    PlatformLink::analyticsUseItem("FBFriday", "GRIND", "Coins", 1, 6'000'000'000);
    PlatformLink::analyticsSource("Trophy", 150);
    PlatformLink::analyticsZIDSource("Bank", 7);
    PlatformLink::analyticsZIDPurchase(3, 499, 1'000);
    EXPECT_THAT(Managed::calls(),
        ElementsAre("DDNAManager.analyticsPlayGame(CoralDrift, 5000000000, 2, 3, 4)",
            "DDNAManager.analyticsLevelUp(12)", "DDNAManager.analyticsUseItem(FBFriday, GRIND, Coins, 1, 6000000000)",
            "DDNAManager.analyticsSource(Trophy, 150)", "DDNAManager.analyticsZIDSource(Bank, 7)",
            "DDNAManager.analyticsZIDPurchase(, , 0, 499, 1000)"));
}

TEST(ManagedCallsTest, PassesOnWhatThePlayerDoes)
{
    DataManager::getInstance()->initPlayer("ann");
    Managed::calls();
    PlatformLink::analyticsUI("Help", "Aurora");
    PlatformLink::analyticsPlayPoker("Deuces", 5, 1, 0, 2, 9);
    PlatformLink::exitToURL("https://example.com/like");
    PlatformLink::shareFBLink("https://example.com/win");
    PlatformLink::useAdSource("Lobby");
    Managed::next("purchase", "never");
    PlatformLink::buyProductIAPNow("shop.pack");
    EXPECT_THAT(Managed::calls(),
        ElementsAre("DDNAManager.analyticsUI(Help, Aurora, ann, 0, 1)",
            "DDNAManager.analyticsPlayPoker(Deuces, 5, 1, 0, 2, 9, ann, 1, 0)",
            "HostActivity.openWebPage(https://example.com/like)", "HostActivity.shareFBLink(https://example.com/win)",
            "AdManager.useAdSource(Lobby)", "HostActivity.PurchaseProductLink(shop.pack)"));
}

TEST(ManagedCallsTest, MakesPlayerIds)
{
    const std::string first = PlatformLink::createUUID();
    EXPECT_THAT(first, testing::MatchesRegex("[0-9A-F]+-[0-9A-F]+-[0-9A-F]+-[0-9A-F]+-[0-9A-F]+"));
    EXPECT_EQ(first.size(), 36);
    EXPECT_EQ(first.find('-'), 8);
    EXPECT_NE(PlatformLink::createUUID(), first);
}

const MachineOptions knownVersion("ManagedCallsTest.KnowsItsVersion", {"-Dapp.version=1.2.3"});

TEST(ManagedCallsTest, KnowsItsVersion)
{
    PlatformLink::helloWorld();
    EXPECT_EQ(PlatformLink::getLocalIntForKey("TestString"), 123);
    EXPECT_EQ(PlatformLink::getAppVersion(), "1.2.3");
}

const MachineOptions noAnalytics("ManagedCallsTest.BearsMissingClass",
    {"-Dapp.hide=com.kavrel.manager.DDNAManager,com.kavrel.manager.CognitoManager"});

TEST(ManagedCallsTest, BearsMissingClass)
{
    PlatformLink::analyticsLevelUp(2);
    PlatformLink::analyticsLevelUp(3);
    EXPECT_THAT(takeLog(),
        ElementsAre("Failed to find class: com/kavrel/manager/DDNAManager",
            "Failed to find class: com/kavrel/manager/DDNAManager"));
    PlatformLink::helloWorld();
    EXPECT_EQ(PlatformLink::getLocalIntForKey("TestString"), 0);
}

const MachineOptions noFiles("ManagedCallsTest.BearsMissingFiles", {"-Dapp.hide=com.kavrel.manager.LocalFileManager"});

TEST(ManagedCallsTest, BearsMissingFiles)
{
    for (int time = 0; time < 2; ++time) // Asked again each time.
        EXPECT_EQ(PlatformLink::getFilesPath(), "");
    EXPECT_EQ(takeLog().size(), 2);
    EXPECT_EQ(PlatformLink::readFileAtPathInBucket("lumevale", "", "nothing.json"), "");
    const uint32_t index = PlatformLink::downloadFile("lumevale", "", "android_config_lumevale_1_1_3.json");
    EXPECT_TRUE(PlatformLink::downloadFailed(index)); // Not in the root of the disk.
}

TEST(ManagedCallsTest, HasCertificatesWhereTheCloudsClientsLook)
{
    const std::string file = PlatformLink::getClientConfig().caFile.c_str();
    EXPECT_THAT(Files::readText(file), testing::HasSubstr("BEGIN CERTIFICATE"));
}

const MachineOptions noStore("ManagedCallsTest.BearsMissingStore", {"-Dapp.hide=com.kavrel.manager.LocalDataManager"});

TEST(ManagedCallsTest, BearsMissingStore)
{
    PlatformLink::saveLocalIntForKey(5, "level");
    EXPECT_EQ(PlatformLink::getLocalIntForKey("level"), 0);
    EXPECT_EQ(PlatformLink::getLocalStringForKey("name"), "");
    EXPECT_EQ(PlatformLink::getAppVersion(), "UNKNOWN");
}
