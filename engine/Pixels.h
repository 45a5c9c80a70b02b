#pragma once

#include <SDL.h>

#include "engine/Texture.h"

// Only for the engine's sources that draw. A picture waits here as loaded until it is first drawn.
struct Texture::Pixels {
    explicit Pixels(SDL_Surface* loaded, bool isPremultiplied = false)
        : surface(loaded)
        , isPremultiplied(isPremultiplied)
    {
    }
    ~Pixels();
    Pixels(const Pixels&) = delete;
    Pixels& operator=(const Pixels&) = delete;

    void replace(SDL_Surface* next); // By one of the same size and kind; the texture stays.
    // Moves the picture to the graphics memory at the first call; null when that fails.
    SDL_Texture* upload(SDL_Renderer* renderer);

    SDL_Surface* surface; // Null once it has been uploaded.
    bool isPremultiplied; // It is ARGB, its colours times its opacity.
    SDL_Texture* texture = nullptr;
    bool isPixelExact = false;
    bool isOpaque = false; // Known once uploaded; drawn without blending, which is faster.
};
