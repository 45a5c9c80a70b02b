#pragma once

#include <unordered_set>

#include <SDL.h>

#include "engine/Texture.h"

// Only for the engine's sources that draw. A picture stays here as loaded: a phone may lose its graphics memory.
struct Texture::Pixels {
    explicit Pixels(SDL_Surface* loaded, bool isPremultiplied = false);
    ~Pixels();
    Pixels(const Pixels&) = delete;
    Pixels& operator=(const Pixels&) = delete;

    void replace(SDL_Surface* next); // By one of the same size and kind; the texture stays.
    // Copies the picture to the graphics memory at the first call; null when that fails.
    SDL_Texture* upload(SDL_Renderer* renderer);
    static std::unordered_set<Pixels*>& living();
    static void forgetUploads(); // They have gone with their renderer.

    SDL_Surface* surface;
    bool isUploaded = false;
    bool isPremultiplied; // It is ARGB, its colours times its opacity.
    SDL_Texture* texture = nullptr;
    bool isPixelExact = false;
    bool isOpaque = false; // Known once uploaded; drawn without blending, which is faster.
};
