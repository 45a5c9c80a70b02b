#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <memory>
#include <utility>

#include <SDL_main.h>
#include <malloc.h>

#include "ContentFolder.h"
#include "cloud/LocalCloud.h"
#include "desktop/DataFolder.h"
#include "desktop/InventedPlayers.h"
#include "desktop/JavaMachine.h"
#include "desktop/Options.h"
#include "desktop/ShownLayout.h"
#include "engine/Director.h"
#include "engine/Http.h"
#include "engine/Random.h"
#include "engine/StepsFile.h"
#include "engine/View.h"
#include "engine/Workers.h"
#include "hud/HUDManager.h"
#include "platform/PlatformLink.h"
#include "player/CounterName.h"
#include "player/DataManager.h"
#include "prizes/PrizeWheelFlow.h"
#include "slot/SlotBaseScene.h"

namespace {
constexpr double kConfirmSeconds = 5; // Until the player "clicks" the link in the VIP programme's e-mail.

std::filesystem::path userFolder()
{
    const char* data = std::getenv("XDG_DATA_HOME");
    if (data && *data)
        return std::filesystem::path(data) / "lumevale";
    const char* home = std::getenv("HOME");
    return std::filesystem::path(home ? home : ".") / ".local/share/lumevale";
}

// What the managed side is told at its start.
std::vector<std::string> managedOptions(const Options& options)
{
    std::vector<std::string> properties;
    if (options.stepsFile.empty())
        properties.push_back("-Dapp.window=true");
    if (!options.email.empty())
        properties.push_back("-Dapp.email=" + options.email);
    return properties;
}

// What the next play of the machine on the screen brings: the rules benchmark names a seed for each bonus. Elsewhere it
// decides whatever is drawn from now on.
void fixDraws(const std::string& digits)
{
    const auto seed = static_cast<uint32_t>(std::strtoul(digits.c_str(), nullptr, 10));
    if (const auto slot = std::dynamic_pointer_cast<SlotBaseScene>(Director::get().shownScene()))
        slot->fixNextPlay(seed);
    else
        seedRandom(seed);
}

// Once the level's row of the economy is there.
void startLevel(int level)
{
    DataManager& player = *DataManager::getInstance();
    if (!player.findLevelData(level))
        return post([level] { startLevel(level); });
    player.configureForLevel(level);
    PlatformLink::setCounter(player.getPlayerUUID(), CounterName::Level, level);
    HUDManager::getInstance()->setLevel(level);
}

// For games that open later.
bool raiseLevel(const std::string& digits)
{
    const int level = std::atoi(digits.c_str());
    if (level <= 0 || DataManager::getInstance()->getPlayerUUID().empty())
        return false;
    PlatformLink::loadGameLevelData(level);
    PlatformLink::loadGameLevelData(level + 1);
    startLevel(level);
    return true;
}

bool playOtherStep(const std::string& word, const std::string& rest)
{
    if (word == "seed")
        fixDraws(rest);
    else if (word == "prizespin")
        PrizeWheelFlow::keepSpin();
    else if (word == "kill")
        std::raise(SIGKILL);
    else
        return word == "show" ? showLayout(rest) : word == "level" && raiseLevel(rest);
    return true;
}

// The social network is invented: see the players in content/social.
int playIn(const std::filesystem::path& folder, const Options& options)
{
    if (const std::string fault = prepareFolder(folder); !fault.empty()) {
        std::fprintf(stderr, "The game can't keep its player in %s: %s.\n", folder.c_str(), fault.c_str());
        return EXIT_FAILURE;
    }
    if (!lockFolder(folder)) {
        std::fprintf(stderr, "The game runs already: it keeps its player in %s.\n", folder.c_str());
        return EXIT_FAILURE;
    }
    static const InventedPlayers players(CONTENT_FOLDER "/social");
    Http::setResponder([](const std::string& url, const std::string& tag) {
        auto response = std::make_shared<HttpResponse>(players.answer(url));
        response->tag = tag;
        return response;
    });
    std::vector<std::string> properties = managedOptions(options);
    properties.push_back("-Dapp.player=" + players.signIn());
    return runInApp(folder, std::move(properties), [&options] {
        LocalCloud::current()->confirmVIPAfter(kConfirmSeconds);
        if (!options.edition.empty())
            LocalCloud::current()->preferStorage(CONTENT_FOLDER "/" + options.edition + "/storage");
        View::get().setName("Lumevale");
        if (options.stepsFile.empty())
            return SDL_main(0, nullptr);
        View::get().setScreenSize(options.screen);
        return playSteps(options.stepsFile, playOtherStep) ? EXIT_SUCCESS : EXIT_FAILURE;
    });
}

// Steps start with a new player, so that they give the same pictures every time.
int playAfresh(const Options& options)
{
    std::string folder = std::filesystem::temp_directory_path() / "lumevale-XXXXXX";
    if (!mkdtemp(folder.data())) {
        std::perror(folder.c_str());
        return EXIT_FAILURE;
    }
    const int result = playIn(folder, options);
    std::error_code ignored;
    std::filesystem::remove_all(folder, ignored);
    return result;
}

int play(const Options& options)
{
    if (!options.dataFolder.empty())
        return playIn(options.dataFolder, options);
    return options.stepsFile.empty() ? playIn(userFolder(), options) : playAfresh(options);
}
}

int main(int argc, char** argv)
{
    mallopt(M_MMAP_THRESHOLD, 1 << 20); // Else the process keeps the room of all music and pictures that it has freed.
    const std::optional<Options> options = readOptions(argc, argv);
    const int result = options ? play(*options) : EXIT_FAILURE;
    // Not exit(): a worker that still sleeps would keep the program alive.
    std::fflush(nullptr);
    std::_Exit(result);
}
