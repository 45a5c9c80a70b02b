#include "engine/StepsFile.h"

#include <fstream>
#include <sstream>

#include "engine/Application.h"
#include "engine/Clock.h"
#include "engine/Driver.h"
#include "engine/Log.h"

namespace {
enum class Outcome { Done, Failed, Quit };

Outcome tap(Driver& driver, const std::string& target)
{
    std::istringstream numbers(target);
    Vec2 point;
    if (numbers >> point.x >> point.y) {
        driver.tap(point);
        return Outcome::Done;
    }
    return driver.tap(target) ? Outcome::Done : Outcome::Failed;
}

Outcome drag(Driver& driver, const std::string& places)
{
    std::istringstream numbers(places);
    Vec2 from, to;
    if (!(numbers >> from.x >> from.y >> to.x >> to.y))
        return Outcome::Failed;
    driver.drag(from, to);
    return Outcome::Done;
}

Outcome passDay(Driver& driver)
{
    driver.clock()->advance(24 * 60 * 60);
    return driver.step() ? Outcome::Done : Outcome::Failed;
}

Outcome wait(Driver& driver, const std::string& duration)
{
    std::istringstream number(duration);
    float seconds = 0;
    return number >> seconds && driver.run(seconds) ? Outcome::Done : Outcome::Failed;
}

Outcome play(Driver& driver, const std::string& word, const std::string& rest, const PlayStep& playOther)
{
    const auto outcome = [](bool isDone) { return isDone ? Outcome::Done : Outcome::Failed; };
    if (word == "until")
        return outcome(driver.runUntil([&] { return driver.reachable(rest) != nullptr; }));
    if (word == "tap")
        return tap(driver, rest);
    if (word == "drag")
        return drag(driver, rest);
    if (word == "wait")
        return wait(driver, rest);
    if (word == "day")
        return passDay(driver);
    if (word == "type") {
        driver.type(rest);
        return Outcome::Done;
    }
    if (word == "shot")
        return outcome(driver.shot(rest));
    if (word == "quit")
        return Outcome::Quit;
    return outcome(playOther && playOther(word, rest));
}
}

bool playSteps(const std::string& file, const PlayStep& playOther)
{
    std::ifstream steps(file);
    if (!steps) {
        log(LogLevel::Error, "steps", "%s can't be read", file.c_str());
        return false;
    }
    Driver driver; // First: the game's first mark of time must be on its clock.
    if (!Application::instance()->onLaunched())
        return false;
    std::string line;
    for (int number = 1; std::getline(steps, line); ++number) {
        std::istringstream words(line);
        std::string word, rest;
        words >> word >> std::ws;
        std::getline(words, rest);
        if (rest.ends_with('\r')) // Of a file with Windows line ends.
            rest.pop_back();
        if (word.empty() || word.front() == '#')
            continue;
        const Outcome outcome = play(driver, word, rest, playOther);
        if (outcome == Outcome::Quit)
            return true;
        if (outcome == Outcome::Failed || !driver.hasRested()) {
            log(LogLevel::Error, "steps", "%s:%d failed: %s", file.c_str(), number, line.c_str());
            return false;
        }
    }
    return true;
}
