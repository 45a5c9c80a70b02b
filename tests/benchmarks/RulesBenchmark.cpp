// Plays a slot's specification: rules_benchmark FILE [PLAYS [SEED]]
// Tells what it returns, and how the specification states that, how often each feature and bonus came, how fast it ran
// and whether its memory grew. A specification that can't be played ends with what is wrong in it.
#include <chrono>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <map>
#include <sstream>

#include <malloc.h>
#include <unistd.h>

#include "engine/Log.h"
#include "engine/Random.h"
#include "slot/SlotSuperSequencesScene.h"
#include "support/LineReturn.h"
#include "support/RulesScene.h"

namespace {
class Tally {
public:
    void add(SlotResultSet& result, double wager, uint32_t seed)
    {
        const double win = result.getTotalWin() / wager;
        ++m_plays;
        m_hits += win > 0;
        m_sum += win;
        m_squares += win * win;
        m_best = std::max(m_best, win);
        for (const windata& line : result.getWins(0))
            m_base += line.kind == WinKind::Line ? line.amount / wager : 0;

        count("mystery symbols", !result.getMysteryValues(0).empty());
        count("mystery reels", !result.getMysteryReels(0).empty());
        count("bursting symbols", !result.getBurstingValues(0).empty());
        count("replicated wilds", !result.getReplicatorValues(0).empty());
        count("sticky wilds", !result.getStickyValues(0).empty());
        for (int stop = 0; stop <= result.getStopIndex(); ++stop)
            for (const bonusevent* event = result.getFirstBonusEvent(stop); event;
                 event = result.getNextBonusEvent(stop))
                if (!event->templateName.empty())
                    countBonus(event->templateName, seed);
    }

    void print(std::FILE* report, double lines) const
    {
        const double mean = m_sum / m_plays;
        const double error = std::sqrt((m_squares / m_plays - mean * mean) / m_plays);
        std::fprintf(report, "to state: \"return\": { \"lines\": %.4f, \"whole\": %.4f }\n", lines, mean);
        std::fprintf(report, "return %.2f %% (standard error %.2f), of that the base game's lines %.2f %%\n",
            100 * mean, 100 * error, 100 * m_base / m_plays);
        std::fprintf(report, "hit rate %.2f %%, highest win %.0f times the wager\n", 100 * m_hits / m_plays, m_best);
        for (const auto& [name, times] : m_counts)
            std::fprintf(report, "%s: one play in %.1f\n", name.c_str(), m_plays / times);
        for (const auto& [name, seed] : m_seeds)
            std::fprintf(report, "a play with %s: seed %u\n", name.c_str(), seed);
    }

private:
    void count(const std::string& name, bool happened)
    {
        if (happened)
            ++m_counts[name];
    }

    void countBonus(const std::string& name, uint32_t seed)
    {
        count("bonus " + name, true);
        m_seeds.emplace(name, seed);
    }

    double m_plays = 0;
    double m_hits = 0;
    double m_sum = 0; // Wins, in wagers; so are the next three.
    double m_squares = 0;
    double m_base = 0;
    double m_best = 0;
    std::map<std::string, double> m_counts;
    std::map<std::string, uint32_t> m_seeds; // Of the first play with each bonus.
};

long usedKilobytes() { return static_cast<long>(mallinfo2().uordblks / 1024); }

void play(SlotBaseScene& scene, SeededRNG& master, long plays, Tally& tally)
{
    const auto wager = static_cast<double>(scene.getWager());
    for (long i = 0; i < plays; ++i) {
        master.rand_u32(); // The presentation's seed comes first.
        const uint32_t seed = master.rand_u32();
        tally.add(*scene.evaluatePlay(seed, scene.getSCD()), wager, seed);
    }
}

template <class Scene>
int measure(const std::string& title, const std::string& specification, long plays, uint32_t seed, std::FILE* report)
{
    std::string fault = "it can't be read, or has no wager";
    setLogListener([&](const LogLine& line) {
        if (line.level == LogLevel::Error && line.tag.empty()) // The game's own; the last one ended it.
            fault = line.text;
    });
    RulesSceneOf<Scene> scene(specification, title);
    setLogListener(nullptr);
    if (!scene.isReady() || scene.getWager() <= 0) {
        std::fprintf(report, "%s\n", fault.c_str());
        return EXIT_FAILURE;
    }
    SeededRNG master(seed);
    seedRandom(seed); // Some bonuses draw beside the play.
    Tally tally;
    play(scene, master, plays / 10, tally); // Until then the memory may fill.
    const long before = usedKilobytes();
    const auto start = std::chrono::steady_clock::now();
    play(scene, master, plays - plays / 10, tally);
    const std::chrono::duration<double> seconds = std::chrono::steady_clock::now() - start;
    const long growth = usedKilobytes() - before;

    tally.print(report, returnOfLines(scene.getSCD()));
    std::fprintf(
        report, "%.0f plays a second, memory grew by %ld kB\n", (plays - plays / 10) / seconds.count(), growth);
    return EXIT_SUCCESS;
}
}

int main(int argc, char** argv)
{
    if (argc < 2) {
        std::fprintf(stderr, "usage: %s SPECIFICATION [PLAYS [SEED]]\n", argv[0]);
        return EXIT_FAILURE;
    }
    // The game logs what happens in it, also what a rules scene doesn't need: keep those lines out of the report.
    std::FILE* report = fdopen(dup(STDOUT_FILENO), "w");
    if (!report || !std::freopen("/dev/null", "w", stdout) || !std::freopen("/dev/null", "w", stderr))
        return EXIT_FAILURE;

    std::ostringstream text;
    text << std::ifstream(argv[1]).rdbuf();
    const long plays = argc > 2 ? std::atol(argv[2]) : 1'000'000;
    const auto seed = argc > 3 ? static_cast<uint32_t>(std::atol(argv[3])) : 1;
    const bool hasSuperSequences = text.str().find("\"superXB\"") != std::string::npos;
    const auto measureTitle = hasSuperSequences ? measure<SlotSuperSequencesScene> : measure<SlotBaseScene>;
    const int result = measureTitle(std::filesystem::path(argv[1]).stem(), text.str(), plays, seed, report);
    std::fclose(report);
    return result;
}
