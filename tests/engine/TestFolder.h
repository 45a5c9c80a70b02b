#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "engine/Color.h"

std::string littleEndian(uint32_t value, int bytes); // For binary files made by hand.

// A folder of files that one test makes, found by their bare names; gone with the test.
class TestFolder {
public:
    TestFolder(); // Becomes the resource root, with a font in it.
    ~TestFolder();

    const std::string& path() const { return m_path; }
    void write(const std::string& name, const std::string& text) const;
    void picture(
        const std::string& name, int width, int height, const std::function<Color4(int x, int y)>& pixel) const;
    void picture(const std::string& name, int width, int height, Color4 color) const;
    void sound(const std::string& name, float seconds) const; // A WAV file.

private:
    std::string m_path;
};
