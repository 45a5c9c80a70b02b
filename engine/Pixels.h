#pragma once

#include <string>
#include <unordered_set>

#include <SDL.h>

#include "engine/Texture.h"

// Only for the engine's sources that draw. A phone may lose its graphics memory: then a picture comes from its file
// again. One without a file stays here.
struct Texture::Pixels {
    explicit Pixels(SDL_Surface* loaded, std::string file = "", bool isPremultiplied = false);
    ~Pixels();
    Pixels(const Pixels&) = delete;
    Pixels& operator=(const Pixels&) = delete;

    void replace(SDL_Surface* next); // By one of the same size and kind; the texture stays.
    // Copies the picture to the graphics memory at the first call; null when that fails.
    SDL_Texture* upload(SDL_Renderer* renderer);
    static std::unordered_set<Pixels*>& living();
    static void forgetUploads(); // They have gone with their renderer.

    SDL_Surface* surface; // Null once uploaded, for one from a file.
    std::string file;
    bool isPremultiplied; // It is ARGB, its colours times its opacity.
    bool isUploaded = false;
    SDL_Texture* texture = nullptr;
    bool isPixelExact = false;
    bool isOpaque = false; // Known once uploaded; drawn without blending, which is faster.
};
