#pragma once

#include <string>

#include "engine/Color.h"

// From the configuration's hex texts: "00FF7F", with opacity "FF000080". Anything else is white.
Color3 color3BFromHex(const std::string& text);
Color4 color4BFromHex(const std::string& text);
