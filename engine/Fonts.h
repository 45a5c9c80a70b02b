#pragma once

#include <string>

#include <SDL_ttf.h>

// The open fonts, for the engine's texts.
namespace Fonts {
constexpr const char* kDefault = "Main.ttf"; // Ships with the app, and so do the next ones.
// For letters that a text's font lacks.
constexpr const char* kFurther[] = {kDefault, "Letters.ttf", "Asian.ttc", "Hindi.ttf", "Thai.ttf"};

// An unknown or broken font gives the default one; null when that is missing too. Valid for the next few calls.
TTF_Font* get(const std::string& name, float size, int outlineWidth = 0);
}
