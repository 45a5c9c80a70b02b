#pragma once

#include <array>
#include <iterator>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include <SDL_ttf.h>

#include "engine/Fonts.h"

struct FreeingSurface {
    void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
};
using Picture = std::unique_ptr<SDL_Surface, FreeingSurface>;

// White times its opacity is the opacity in every channel. Where inks meet, the stronger one shows.
void addInk(SDL_Surface& picture, const SDL_Surface& ink, int left, int top);

// A text's font, with others for the letters that it lacks. For use at once: it doesn't keep the fonts open.
class TextFont {
public:
    TextFont(const std::string& name, float size, int outlineWidth = 0);
    explicit operator bool() const { return m_fonts[0]; }

    std::string writable(const std::string& text) const; // Without the letters that no font has.
    bool hasInk(std::string_view text) const; // Spaces and the joints of emojis have none.
    int lineHeight() const;
    int width(std::string_view line) const;
    // How many bytes fit on one line: up to the last space that does, else as many letters as do.
    size_t fittingLength(std::string_view paragraph, int width) const;
    Picture draw(std::string_view line) const;

private:
    // What one font draws in one go.
    struct Run {
        std::string_view text;
        TTF_Font* font = nullptr;
        const char* script = nullptr;
        int level = 0; // Odd: from right to left. Digits in such a text are one level above it.
    };
    TTF_Font* fontWith(std::string_view letters) const; // With all of them; null when none has.
    std::vector<Run> lettersOf(std::string_view line) const;
    std::vector<Run> runsOf(std::string_view line) const;
    static TTF_Font* ready(const Run& run); // Its font, set to its direction.

    std::string m_name;
    float m_size;
    int m_outlineWidth;
    // The text's own one, then those for further letters once needed.
    mutable std::array<TTF_Font*, 1 + std::size(Fonts::kFurther)> m_fonts {};
};
