#pragma once

#include <SDL.h>

#include "engine/Texture.h"

// Only for the engine's sources that draw. A picture waits here as loaded until it is first drawn.
struct Texture::Pixels {
    explicit Pixels(SDL_Surface* loaded)
        : surface(loaded)
    {
    }
    ~Pixels();
    Pixels(const Pixels&) = delete;
    Pixels& operator=(const Pixels&) = delete;

    // Moves the picture to the graphics memory at the first call; null when that fails.
    SDL_Texture* upload(SDL_Renderer* renderer);

    SDL_Surface* surface; // Null once it has been uploaded.
    SDL_Texture* texture = nullptr;
    bool isPixelExact = false;
    bool isOpaque = false; // Known once uploaded; drawn without blending, which is faster.
};
