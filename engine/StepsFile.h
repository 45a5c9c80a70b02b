#pragma once

#include <functional>
#include <string>

// Launches the Application offscreen and plays a file of steps on it, one a line: until NAME, tap NAME, tap A/B, tap X
// Y, drag X Y X Y, wait SECONDS, day (24 hours pass), type TEXT, shot FILE, quit. Answers false, with a log line that
// names the step, when one fails. `playOther` gets the word and the rest of any further step and answers whether it
// could be played.
using PlayStep = std::function<bool(const std::string& word, const std::string& rest)>;
bool playSteps(const std::string& file, const PlayStep& playOther = nullptr);
