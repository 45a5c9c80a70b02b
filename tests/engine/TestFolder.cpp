#include "TestFolder.h"

#include <cmath>
#include <filesystem>
#include <fstream>

#include <SDL_image.h>

#include "engine/Files.h"

namespace {
constexpr const char* kFont = "/usr/share/fonts/truetype/quicksand/Quicksand-Medium.ttf";
}

std::string littleEndian(uint32_t value, int bytes)
{
    std::string text;
    for (int i = 0; i < bytes; ++i)
        text += static_cast<char>(value >> (8 * i));
    return text;
}

TestFolder::TestFolder()
{
    std::string path = (std::filesystem::temp_directory_path() / "engine-test-XXXXXX").string();
    m_path = mkdtemp(path.data());
    std::filesystem::create_symlink(kFont, m_path + "/Main.ttf");
    Files::setResourceRoot(m_path);
}

TestFolder::~TestFolder() { std::filesystem::remove_all(m_path); }

void TestFolder::write(const std::string& name, const std::string& text) const
{
    std::filesystem::create_directories(std::filesystem::path(m_path + "/" + name).parent_path());
    std::ofstream(m_path + "/" + name, std::ios::binary) << text;
}

void TestFolder::picture(
    const std::string& name, int width, int height, const std::function<Color4(int x, int y)>& pixel) const
{
    write(name, "");
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_RGBA32);
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x)
            *reinterpret_cast<Color4*>(static_cast<uint8_t*>(surface->pixels) + y * surface->pitch + x * 4)
                = pixel(x, y);
    }
    IMG_SavePNG(surface, (m_path + "/" + name).c_str());
    SDL_FreeSurface(surface);
}

void TestFolder::picture(const std::string& name, int width, int height, Color4 color) const
{
    picture(name, width, height, [color](int, int) { return color; });
}

void TestFolder::sound(const std::string& name, float seconds) const
{
    constexpr int kRate = 44100;
    std::string samples;
    for (int i = 0; i < static_cast<int>(seconds * kRate); ++i)
        samples += littleEndian(static_cast<uint16_t>(8000 * std::sin(static_cast<float>(i) * 0.06f)), 2);
    const auto size = static_cast<uint32_t>(samples.size());
    write(name,
        "RIFF" + littleEndian(36 + size, 4) + "WAVEfmt " + littleEndian(16, 4) + littleEndian(1, 2) + littleEndian(1, 2)
            + littleEndian(kRate, 4) + littleEndian(kRate * 2, 4) + littleEndian(2, 2) + littleEndian(16, 2) + "data"
            + littleEndian(size, 4) + samples);
}
