#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>

#include "engine/Geometry.h"
#include "engine/Object.h"

// A picture in the graphics memory. Sprites share it.
class Texture : public Object {
public:
    // From the cache or the file; null with a log line when missing or broken.
    static std::shared_ptr<Texture> create(const std::string& file);
    // PNG or JPEG bytes; null when they are neither.
    static std::shared_ptr<Texture> createFromBytes(std::span<const uint8_t> bytes);
    // size x size grey values, top row first; copied.
    static std::shared_ptr<Texture> createFromIntensities(std::span<const uint8_t> values, int size);
    static void dropUnused(); // Whatever only the cache holds.
    static int count(); // Of all that live, cached ones included.
    ~Texture() override;

    Size size() const { return m_size; }
    void setPixelExact(bool isPixelExact); // Off: smooth sampling.

private:
    friend class Renderer;
    friend class Text;
    struct Pixels; // The SDL texture, made when first drawn.
    explicit Texture(std::unique_ptr<Pixels> pixels);

    std::unique_ptr<Pixels> m_pixels;
    Size m_size;
};
