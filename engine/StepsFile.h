#pragma once

#include <string>

// Launches the Application offscreen and plays a file of steps on it, one a line: until NAME, tap NAME, tap A/B, tap X
// Y, wait SECONDS, type TEXT, shot FILE, quit. Answers false, with a log line that names the step, when one fails.
bool playSteps(const std::string& file);
