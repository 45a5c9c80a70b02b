#pragma once

#include <string>
#include <vector>

#include <gtest/gtest.h>

#include "engine/Log.h"

// The lines of at least this level that were written since the test began, each answered once. An error line of the
// game that a test leaves here fails it. Fatal errors, which the player sees, and a missing "button_close" don't.
std::vector<std::string> takeLog(LogLevel least = LogLevel::Error);

testing::TestEventListener* makeLogWatch(); // For the program of the tests.
