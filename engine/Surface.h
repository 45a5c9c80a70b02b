#pragma once

#include <SDL.h>

#include "engine/Application.h"

// Only for the renderer: the window that it draws on. Null, with a log line, when it can't be had.
SDL_Window* openSurface(const SurfaceAttributes& attributes, bool isOffscreen);
