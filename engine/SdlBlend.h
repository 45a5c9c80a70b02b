#pragma once

#include <SDL.h>

#include "engine/Blend.h"

// Only for the renderer.
constexpr Blend kOpaque {BlendFactor::One, BlendFactor::Zero}; // Without mixing, which is faster.
SDL_BlendMode sdlBlend(Blend blend);
