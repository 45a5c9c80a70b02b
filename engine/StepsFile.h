#pragma once

#include <string>

// Plays a file of steps on the running game, one a line: until NAME, tap NAME, tap A/B, tap X Y, wait SECONDS,
// type TEXT, shot FILE, quit. Answers false, with a log line that names the step, when one fails.
bool playSteps(const std::string& file);
