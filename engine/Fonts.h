#pragma once

#include <string>

#include <SDL_ttf.h>

// The open fonts, for the engine's texts.
namespace Fonts {
constexpr const char* kDefault = "Main.ttf"; // Ships with the app.

// An unknown or broken font gives the default one; null when that is missing too. Valid until the next call.
TTF_Font* get(const std::string& name, float size, int outlineWidth = 0);
}
