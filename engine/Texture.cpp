#include "engine/Texture.h"

#include <string_view>
#include <unordered_map>
#include <unordered_set>

#include <SDL_image.h>

#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/Pixels.h"
#include "engine/Renderer.h"

namespace {
std::unordered_map<std::string, std::shared_ptr<Texture>>& cache()
{
    static auto* textures = new std::unordered_map<std::string, std::shared_ptr<Texture>>; // Outlives every object.
    return *textures;
}

// Whether every chunk up to the last is there. In a file cut short the library would read a missing one for ever.
bool isWholePng(std::string_view bytes)
{
    constexpr size_t kSignature = 8;
    constexpr size_t kHeader = 8; // Length and name.
    constexpr size_t kChecksum = 4;
    for (size_t at = kSignature; at + kHeader + kChecksum <= bytes.size();) {
        uint32_t length = 0;
        for (const char byte : bytes.substr(at, 4))
            length = length << 8 | static_cast<uint8_t>(byte);
        if (length > bytes.size() - at - kHeader - kChecksum)
            return false;
        if (bytes.substr(at + 4, 4) == "IEND")
            return true;
        at += kHeader + length + kChecksum;
    }
    return false;
}

// Null, with the reason as SDL's error, when it is none of the kinds or damaged.
SDL_Surface* decoded(std::string_view bytes)
{
    SDL_RWops* stream = SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
    if (!stream)
        return nullptr;
    SDL_Surface* surface = nullptr;
    const bool isPng = IMG_isPNG(stream);
    if (isPng && !isWholePng(bytes))
        IMG_SetError("the file is cut short");
    else if (isPng || IMG_isJPG(stream))
        surface = IMG_Load_RW(stream, 0);
    else
        IMG_SetError("neither PNG nor JPEG");
    SDL_RWclose(stream);
    return surface;
}

// Colours times their opacity: smooth sampling then leaves no dark edges round a picture.
// `isOpaque` tells whether any was less than full.
SDL_Surface* premultiplied(SDL_Surface* loaded, bool& isOpaque)
{
    isOpaque = true;
    SDL_Surface* surface = SDL_ConvertSurfaceFormat(loaded, SDL_PIXELFORMAT_ARGB8888, 0);
    if (!surface)
        return nullptr;
    for (int y = 0; y < surface->h; ++y) {
        auto* row = reinterpret_cast<uint32_t*>(static_cast<uint8_t*>(surface->pixels) + y * surface->pitch);
        for (int x = 0; x < surface->w; ++x) {
            const uint32_t pixel = row[x];
            const uint32_t alpha = pixel >> 24;
            if (alpha == 255)
                continue;
            isOpaque = false;
            const uint32_t redBlue = ((pixel & 0x00FF00FF) * alpha + 0x00800080) >> 8 & 0x00FF00FF;
            const uint32_t green = ((pixel & 0x0000FF00) * alpha + 0x00008000) >> 8 & 0x0000FF00;
            row[x] = alpha << 24 | redBlue | green;
        }
    }
    return surface;
}
}

std::unordered_set<Texture::Pixels*>& Texture::Pixels::living()
{
    static auto* pixels = new std::unordered_set<Pixels*>; // Outlives every object.
    return *pixels;
}

Texture::Pixels::Pixels(SDL_Surface* loaded, std::string file, bool isPremultiplied)
    : surface(loaded)
    , file(std::move(file))
    , isPremultiplied(isPremultiplied)
{
    living().insert(this);
}

Texture::Pixels::~Pixels()
{
    living().erase(this);
    SDL_FreeSurface(surface);
    if (texture) {
        Renderer::get().forget(texture);
        SDL_DestroyTexture(texture);
    }
}

void Texture::Pixels::replace(SDL_Surface* next)
{
    SDL_FreeSurface(surface);
    surface = next;
    isUploaded = false;
}

void Texture::Pixels::forgetUploads()
{
    for (Pixels* pixels : living()) {
        pixels->texture = nullptr;
        pixels->isUploaded = false;
    }
}

SDL_Texture* Texture::Pixels::upload(SDL_Renderer* renderer)
{
    if (std::exchange(isUploaded, true))
        return texture;
    if (!surface)
        surface = decoded(Files::readText(file));
    SDL_Surface* ready = surface && !isPremultiplied ? premultiplied(surface, isOpaque) : surface;
    if (ready && !texture) {
        texture = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC, ready->w, ready->h);
        if (texture)
            SDL_SetTextureScaleMode(texture, isPixelExact ? SDL_ScaleModeNearest : SDL_ScaleModeLinear);
    }
    if (ready && texture)
        SDL_UpdateTexture(texture, nullptr, ready->pixels, ready->pitch);
    if (ready != surface)
        SDL_FreeSurface(ready);
    if (!texture)
        log(LogLevel::Error, "texture", "\"%s\" can't be drawn: %s", file.c_str(), SDL_GetError());
    if (!file.empty())
        SDL_FreeSurface(std::exchange(surface, nullptr));
    return texture;
}

std::shared_ptr<Texture> Texture::create(const std::string& file)
{
    const std::string path = Files::fullPath(file);
    if (path.empty()) {
        log(LogLevel::Error, "texture", "\"%s\": no such file", file.c_str());
        return nullptr;
    }
    const auto cached = cache().find(path);
    if (cached != cache().end())
        return cached->second;
    SDL_Surface* surface = decoded(Files::readText(path));
    if (!surface) {
        log(LogLevel::Error, "texture", "\"%s\": %s", file.c_str(), IMG_GetError());
        return nullptr;
    }
    return cache()[path] = initialised(new Texture(std::make_unique<Pixels>(surface, path)));
}

std::shared_ptr<Texture> Texture::createFromBytes(std::span<const uint8_t> bytes)
{
    if (SDL_Surface* surface = decoded({reinterpret_cast<const char*>(bytes.data()), bytes.size()}))
        return initialised(new Texture(std::make_unique<Pixels>(surface)));
    log(LogLevel::Warning, "texture", "%zu bytes are no picture: %s", bytes.size(), IMG_GetError());
    return nullptr;
}

std::shared_ptr<Texture> Texture::createFromIntensities(std::span<const uint8_t> values, int size)
{
    SDL_Surface* surface = nullptr;
    if (ENGINE_ASSERT(size > 0 && values.size() >= static_cast<size_t>(size) * size, "Too few intensities"))
        surface = SDL_CreateRGBSurfaceWithFormat(0, size, size, 32, SDL_PIXELFORMAT_ARGB8888);
    if (!surface)
        return nullptr;
    for (int y = 0; y < size; ++y) {
        auto* row = reinterpret_cast<uint32_t*>(static_cast<uint8_t*>(surface->pixels) + y * surface->pitch);
        for (int x = 0; x < size; ++x)
            row[x] = 0xFF000000 | values[static_cast<size_t>(y) * size + x] * 0x010101u;
    }
    return initialised(new Texture(std::make_unique<Pixels>(surface)));
}

int Texture::count() { return static_cast<int>(Pixels::living().size()); }

void Texture::dropUnused()
{
    std::erase_if(cache(), [](const auto& entry) { return entry.second.use_count() == 1; });
}

Texture::Texture(std::unique_ptr<Pixels> pixels)
    : m_pixels(std::move(pixels))
    , m_size {static_cast<float>(m_pixels->surface->w), static_cast<float>(m_pixels->surface->h)}
{
}

Texture::~Texture() = default;

void Texture::setPixelExact(bool isPixelExact)
{
    m_pixels->isPixelExact = isPixelExact;
    if (m_pixels->texture)
        SDL_SetTextureScaleMode(m_pixels->texture, isPixelExact ? SDL_ScaleModeNearest : SDL_ScaleModeLinear);
}
