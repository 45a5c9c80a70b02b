/*
 * Follows a slot's tile in the lobby, from the download of its files to the launch, and checks the
 * marks it shows. record() sets up a device as if games had been downloaded, and recordOthers()
 * does so for the rest, so that one tile alone has something to fetch. The local cloud logs the
 * downloads, and takeDownloads() hands out those that are new since the last call. The slot
 * factories are replaced, so a launch only leaves its name in m_launched.
 */
#include "bank/ZIDManager.h"
#include "base/NumberFormat.h"
#include "lobby/LobbySlotLumevaleScene.h"
#include "lobby/LobbyTest.h"
#include "shell/SceneFactories.h"
#include "support/TestLog.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr const char* kGame = "CoralDrift";
constexpr Vec2 kTile {208, 600};

class GameTileTest : public LobbyTest {
protected:
    GameTileTest()
    {
        data.setHasShownVIP();
        data.setVIPLevel(1);
        for (auto& [name, factory] : SceneFactories::get().slots)
            factory = [this](auto& game, auto&, auto& specs, auto&) {
                m_launched = game + " " + specs;
                return Scene::create();
            };
    }

    // The tests take versions from the configuration that the lobby itself uses, so they don't
    // depend on certain numbers.
    static ConfigManager lobbyConfiguration()
    {
        const std::string version = GameApplication::getConfigManager()->getString("lobbies.slots.lobbySpecVersion");
        return ConfigManager("ConfigLobby_" + version + ".json", "Config", "lumevale");
    }
    static std::string configured(const char* key)
    {
        return lobbyConfiguration().getString(std::string("slots.CoralDrift.") + key);
    }
    static std::filesystem::path onDevice(const std::string& path)
    {
        return PlatformLink::getFilesPath() + "/lumevale/" + path;
    }
    // As after a download: with files.
    static void record(
        const std::string& art, const std::string& specs, const std::string& sounds, const std::string& game = kGame)
    {
        for (const std::string& folder : {game, game + "_A", std::string("Specs")})
            std::filesystem::create_directories(onDevice(folder));
        // Without a version no rules are written. Three empty versions therefore stand for a game
        // that was never downloaded, although its folders exist.
        if (!specs.empty())
            std::ofstream(onDevice("Specs/Specs" + game + "_" + specs + ".json")) << "{}";
        // The art is recorded under the plain name of the game, the rules and sounds under that
        // name with a suffix.
        PlatformLink::setVersionForFile(art, game);
        PlatformLink::setVersionForFile(specs, game + "Specs");
        PlatformLink::setVersionForFile(sounds, game + "Sounds");
    }
    static void recordOthers() // No other tile offers its download.
    {
        const ConfigManager games = lobbyConfiguration();
        for (const std::string& game : games.getKeys("slots")) {
            const std::string key = "slots." + game;
            if (game != kGame)
                record(games.getString(key + ".version"), games.getString(key + ".specsVersion"),
                    games.getString(key + ".soundsVersion"), game);
        }
    }
    // Reduces each download to the folder before the first slash, so "CoralDrift/CoralDrift_7.zip"
    // becomes "CoralDrift". m_seenCalls moves on with every call, so a download is reported once.
    std::vector<std::string> takeDownloads()
    {
        const auto calls = LocalCloud::current()->calls();
        std::vector<std::string> folders;
        for (; m_seenCalls < calls.size(); ++m_seenCalls)
            if (calls[m_seenCalls].operation == "Download")
                folders.push_back(calls[m_seenCalls].name.substr(0, calls[m_seenCalls].name.find('/')));
        // Downloads may begin in any order, so the names are sorted, and the lists they are
        // compared with must be sorted too.
        std::ranges::sort(folders);
        return folders;
    }
    bool isLaunched()
    {
        // The launch comes some time after the tap, so this waits for it, with 8 as the limit.
        return stage.runUntil([this] { return !m_launched.empty(); }, 8);
    }

    std::string m_launched;
    size_t m_seenCalls = 0;
};
}

TEST_F(GameTileTest, BringsAGameToTheDeviceAndStartsIt)
{
    using Names = std::vector<std::string>;
    const std::string art = configured("version"), specs = configured("specsVersion"),
                      sounds = configured("soundsVersion");
    const struct {
        const char* what;
        // Versions of art, rules and sounds, in the order that record() takes them.
        std::string held[3];
        // Only whether it is null matters. The file that fails is put together in the loop.
        const char* failing;
        Names downloads;
        std::string lost {}; // Of what is recorded.
    } cases[] = {
        {"never downloaded", {}, nullptr, {"CoralDrift", "CoralDrift_A", "Specs"}},
        {"old sounds", {art, specs, "0"}, nullptr, {"CoralDrift_A"}},
        {"the art breaks off", {}, "CoralDrift/", {"CoralDrift", "CoralDrift_A", "Specs"}},
        {"the art is lost", {art, specs, sounds}, nullptr, {"CoralDrift"}, "CoralDrift"},
        {"the rules are lost", {art, specs, sounds}, nullptr, {"Specs"}, "Specs/SpecsCoralDrift_" + specs + ".json"},
    };
    recordOthers();
    for (const auto& [what, held, failing, downloads, lost] : cases) {
        record(held[0], held[1], held[2]);
        // An empty path would name the folder that holds all games, and remove_all() would delete
        // it.
        if (!lost.empty())
            std::filesystem::remove_all(onDevice(lost));
        arrive<LobbySlotLumevaleScene>(lobby("Lobby"));
        closeOffers();
        // Drops what was fetched before the tap, so the comparison below covers this row alone.
        takeDownloads();
        if (failing) {
            // The failure is limited to one download, so the second tap below can succeed.
            LocalCloud::current()->fail("Download", "CoralDrift/CoralDrift_" + art + ".zip", "cut", 1);
            stage.tap(kTile);
            stage.run(1);
            EXPECT_EQ(takeDownloads(), downloads) << what;
            // Art that broke off must not be recorded, and the button has to stay for another try.
            // The second attempt is then expected to fetch all three again.
            EXPECT_NE(PlatformLink::getVersionForFile(kGame), art) << what;
            EXPECT_TRUE(stage.canTap("button_download")) << what;
        }
        stage.tap(kTile);
        // Waits for the records of art and sounds and for the lost path to be back. For a row that
        // lost nothing, the path is the common folder, which exists.
        EXPECT_TRUE(stage.runUntil([&] {
            return PlatformLink::getVersionForFile(kGame) == art
                && PlatformLink::getVersionForFile(std::string(kGame) + "Sounds") == sounds
                && std::filesystem::exists(onDevice(lost));
        })) << what;
        stage.run(0.5f); // What was unpacked is recorded.
        EXPECT_EQ(takeDownloads(), downloads) << what;
        EXPECT_FALSE(stage.canTap("button_download")) << what;
    }
    data.addCredits(5'000'000'000, 0, 0, 0, "test", false);
    stage.tap(kTile);
    EXPECT_TRUE(hud.isScreenLocked()) << "an impatient tap would open something under the splash";
    // 5,000,000,000 coins don't fit into this 32-bit value, so it must stop at the largest one and
    // not wrap around.
    EXPECT_EQ(PlatformLink::getLocalIntForKey("startCredits"), 2'147'483'647);
    EXPECT_TRUE(isLaunched());
    EXPECT_EQ(m_launched, "CoralDrift SpecsCoralDrift_" + specs + ".json");
    // After the last row everything is on the device, so the tap starts the game without fetching
    // anything.
    EXPECT_TRUE(takeDownloads().empty());
    EXPECT_FALSE(takeLog().empty()); // Of the lost rules.
}

TEST_F(GameTileTest, ShowsTheNextBankOnceOneIsPaid)
{
    ZIDManager& banks = *ZIDManager::getInstance();
    data.loadZID();
    // A reference into the manager's data, so the lines below change the bank that the lobby will
    // show.
    Glimmerosa_Live& bank = banks.getZIDLiveData(kGame);
    bank.currentMeter = 3.45;
    for (int symbol = 0; symbol < 5; ++symbol)
        bank.symbolsFound[symbol] = true;
    record(configured("version"), configured("specsVersion"), configured("soundsVersion"));
    arrive<LobbySlotLumevaleScene>(lobby("Lobby"));
    closeOffers();
    const auto shown = [&] { return stage.text("zid_node/label_vb") + " " + stage.text("zid_node/label_count"); };
    EXPECT_EQ(shown(), "$3.45 5");
    // Paying the bank replaces it while the lobby stays open. The tile must then show the new
    // amount and no symbols.
    open(HUDTabBankWin, kGame);
    stage.run(0.1f);
    // The data is asked for again, because the bank on the tile is a new one by now.
    EXPECT_EQ(shown(), priceString(banks.getZIDLiveData(kGame).cents()) + " 0");
}

TEST_F(GameTileTest, TakesOnlyTapsThatAreMeantForTheGame)
{
    record(configured("version"), configured("specsVersion"), configured("soundsVersion"));
    // Each touch gets a fresh lobby. A tap that counts locks the screen at once, so there is no
    // need to wait for the launch.
    const auto play = [&](const std::function<void()>& touch) {
        arrive<LobbySlotLumevaleScene>(lobby("Lobby"));
        closeOffers();
        touch();
        return hud.isScreenLocked();
    };
    // The farthest point counts, not the last one: after 21 away the touch is no tap, even if it
    // ends where it began.
    EXPECT_FALSE(play([&] { // Far away and back.
        stage.touchDown(kTile);
        stage.touchMove(kTile + Vec2 {21, 0});
        stage.touchMove(kTile);
        stage.touchUp(kTile);
    }));
    // 20 away is still a tap, so the limit lies between 20 and 21.
    EXPECT_TRUE(play([&] {
        stage.touchDown(kTile);
        stage.touchMove(kTile + Vec2 {20, 0});
        stage.touchUp(kTile);
    }));
}

TEST_F(GameTileTest, FetchesAGameAgainThatCannotBeSetUp)
{
    recordOthers();
    record(configured("version"), configured("specsVersion"), configured("soundsVersion"));
    // Takes the place of the factories set by the fixture. The files are all recorded, but the
    // game can't be built from them.
    for (auto& [name, factory] : SceneFactories::get().slots)
        factory = [](auto&, auto&, auto&, auto&) { return nullptr; };
    arrive<LobbySlotLumevaleScene>(lobby("Lobby"));
    closeOffers();
    stage.tap(kTile);
    EXPECT_TRUE(stage.runUntil([] { return sceneOnStage()->name() == "FatalErrorScene"; }, 8));
    arrive<LobbySlotLumevaleScene>(lobby("Lobby"));
    closeOffers();
    takeDownloads();
    stage.tap(kTile);
    // Everything was on record before the failed start. All three downloads show that the failure
    // has cleared it, and they begin with the tap, without time passing.
    EXPECT_EQ(takeDownloads(), (std::vector<std::string> {"CoralDrift", "CoralDrift_A", "Specs"}));
}

// Twelve tiles stand for the games to come.
TEST_F(GameTileTest, ShowsWhatThePlayerHasInEachGame)
{
    std::string slots;
    // The third game is made up. It borrows the tile of CoralDrift, since it has none of its own,
    // and needs level 7 where the others need 1.
    for (const char* game : {"CoralDrift", "NeonDancers", "Locked"})
        slots += std::string(slots.empty() ? "" : ",") + "\"" + game + R"(": {"previewScene": "tile_)"
            + (std::string(game) == "Locked" ? "CoralDrift" : game) + R"(.csb", "levelRequired": )"
            + (std::string(game) == "Locked" ? "7}" : "1}");
    data.loadZID();
    const auto scene = arrive<LobbySlotLumevaleScene>(lobby("Lobby",
        R"({"sceneFile": "Lobby.csb", "slotPosXSpacing": 408, "useSlotPosXStart": 1, "slotPosXStart": 208, "slots": {)"
            + slots + "}}"));
    // Gives one sign for each tile in the order of the configuration, a plus where the node is
    // shown. "--+" means that the third tile alone has it.
    const auto seen = [&](const std::string& name) {
        std::string tiles;
        for (const auto& node : deepSearch(scene->getActionLayer(), name))
            tiles += node->isShown() ? '+' : '-';
        return tiles;
    };
    EXPECT_EQ(seen("lock"), "--+");
    // Of the three games, CoralDrift alone shows a bank.
    EXPECT_EQ(seen("zid_node"), "+--");
    EXPECT_EQ(seen("node_trophy"), "++-");
    EXPECT_EQ(seen("medal"), "---");
    EXPECT_EQ(seen("button_download"), "---");
    data.addEconomyData(7, 10, 1, 0, 0, 0, 100, 500);
    data.configureForLevel(7);
    // A single frame has to be enough for the tile to notice the new level.
    stage.step();
    EXPECT_EQ(seen("lock"), "---") << "a level-up that comes in the lobby opens the game at once";
}
