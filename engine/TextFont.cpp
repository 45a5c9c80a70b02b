#include "engine/TextFont.h"

#include <algorithm>

#include "engine/Utf8.h"

namespace {
constexpr SDL_Color kInk {255, 255, 255, 255}; // Coloured when drawn.
constexpr const char* kAnyScript = "Zzzz";

enum class Kind { Letter, RightToLeft, Digit, Sign };
struct Characters {
    uint32_t first;
    uint32_t last;
    Kind kind;
    const char* script = kAnyScript;
};
// The first row that holds a character counts. Those without a row are letters, written from left to right.
constexpr Characters kCharacters[] = {
    {'0', '9', Kind::Digit},
    {'A', 'Z', Kind::Letter},
    {'a', 'z', Kind::Letter},
    {0, 0xBF, Kind::Sign},
    {0x300, 0x36F, Kind::Sign}, // Accents, which follow their letter.
    {0x590, 0x5FF, Kind::RightToLeft, "Hebr"},
    {0x660, 0x669, Kind::Digit, "Arab"},
    {0x6F0, 0x6F9, Kind::Digit, "Arab"},
    {0x600, 0x6FF, Kind::RightToLeft, "Arab"},
    {0x750, 0x77F, Kind::RightToLeft, "Arab"},
    {0x8A0, 0x8FF, Kind::RightToLeft, "Arab"},
    {0x900, 0x97F, Kind::Letter, "Deva"},
    {0xE00, 0xE7F, Kind::Letter, "Thai"},
    {0x2000, 0x2BFF, Kind::Sign},
    {0xFB1D, 0xFB4F, Kind::RightToLeft, "Hebr"},
    {0xFB50, 0xFDFF, Kind::RightToLeft, "Arab"},
    {0xFE00, 0xFE0F, Kind::Sign},
    {0xFE70, 0xFEFC, Kind::RightToLeft, "Arab"},
};

const Characters& charactersWith(uint32_t character)
{
    static constexpr Characters kOthers {0, 0, Kind::Letter};
    const auto* const found = std::ranges::find_if(
        kCharacters, [&](const Characters& row) { return character >= row.first && character <= row.last; });
    return found == std::end(kCharacters) ? kOthers : *found;
}

std::string_view firstWord(std::string_view text) // Up to a space or another sign.
{
    std::string_view rest = text;
    for (std::string_view next = rest; !rest.empty(); rest = next)
        if (charactersWith(takeCharacter(next)).kind == Kind::Sign)
            break;
    return text.substr(0, text.size() - rest.size());
}

// Most texts: every font has these.
bool isPlain(std::string_view text)
{
    return std::ranges::all_of(text, [](char letter) { return (letter >= ' ' && letter <= '~') || letter == '\n'; });
}

size_t bytesOf(std::string_view text, int characters)
{
    std::string_view rest = text;
    for (int i = 0; i < characters && !rest.empty(); ++i)
        takeCharacter(rest);
    return text.size() - rest.size();
}
}

void addInk(SDL_Surface& picture, const SDL_Surface& ink, int left, int top)
{
    const int width = std::min(ink.w, picture.w - std::max(left, 0));
    const int height = std::min(ink.h, picture.h - top);
    const auto row = [](const SDL_Surface& surface, int y) {
        return reinterpret_cast<uint32_t*>(
            static_cast<uint8_t*>(surface.pixels) + static_cast<ptrdiff_t>(y) * surface.pitch);
    };
    for (int y = std::max(-top, 0); y < height; ++y) {
        const uint32_t* from = row(ink, y);
        uint32_t* to = row(picture, top + y) + std::max(left, 0);
        for (int x = 0; x < width; ++x)
            to[x] = std::max(to[x] >> 24, from[x] >> 24) * 0x01010101;
    }
}

TextFont::TextFont(const std::string& name, float size, int outlineWidth)
    : m_name(name)
    , m_size(size)
    , m_outlineWidth(outlineWidth)
{
    m_fonts[0] = Fonts::get(name, size, outlineWidth);
}

TTF_Font* TextFont::fontWith(std::string_view letters) const
{
    const auto hasAll = [letters](TTF_Font* font) {
        for (std::string_view rest = letters; !rest.empty();)
            if (!TTF_GlyphIsProvided32(font, takeCharacter(rest)))
                return false;
        return true;
    };
    for (size_t i = 0; i < m_fonts.size(); ++i) {
        if (!m_fonts[i])
            m_fonts[i] = Fonts::get(Fonts::kFurther[i - 1], m_size, m_outlineWidth);
        if (m_fonts[i] && hasAll(m_fonts[i]))
            return m_fonts[i];
    }
    return nullptr;
}

std::string TextFont::writable(const std::string& text) const
{
    if (isPlain(text))
        return text;
    std::string known;
    bool isAfterGap = false;
    for (std::string_view rest = text; !rest.empty();) {
        const std::string_view letter = rest.substr(0, bytesOf(rest, 1));
        const uint32_t character = takeCharacter(rest);
        const bool isKnown = character == '\n' || fontWith(letter);
        const bool isSpareSpace = character == ' ' && isAfterGap && (known.empty() || known.back() == ' ');
        isAfterGap = !isKnown;
        if (isKnown && !isSpareSpace)
            known += letter;
    }
    return known;
}

bool TextFont::hasInk(std::string_view text) const
{
    while (!text.empty()) {
        const std::string_view letter = text.substr(0, bytesOf(text, 1));
        TTF_Font* const font = fontWith(letter);
        const uint32_t character = takeCharacter(text);
        int left = 0;
        int right = 0;
        if (font && TTF_GlyphMetrics32(font, character, &left, &right, nullptr, nullptr, nullptr) == 0 && left < right)
            return true;
    }
    return false;
}

// A run for each letter, with the levels in which texts of both directions stand.
std::vector<TextFont::Run> TextFont::lettersOf(std::string_view line) const
{
    std::vector<Run> letters;
    Kind last = Kind::Letter;
    bool isRightToLeft = false;
    size_t signs = 0; // Since the last letter: they go with it when the next one has the same direction.
    TTF_Font* wordFont = nullptr; // A font may have a few letters of a script: then another one writes all of the word.
    while (!line.empty()) {
        if (letters.empty() || signs > 0)
            wordFont = fontWith(firstWord(line));
        Run letter {line.substr(0, bytesOf(line, 1))};
        const uint32_t character = takeCharacter(line);
        const Characters& characters = charactersWith(character);
        letter.script = characters.script;
        const bool isSign = characters.kind == Kind::Sign;
        if (isSign && !letters.empty() && TTF_GlyphIsProvided32(letters.back().font, character)) {
            letter.font = letters.back().font;
            letter.script = letters.back().script;
        } else {
            letter.font = !isSign && wordFont ? wordFont : fontWith(letter.text);
        }
        letters.push_back(letter);
        if (isSign) {
            ++signs;
            continue;
        }
        const bool isDigit = characters.kind == Kind::Digit;
        const bool wasRightToLeft = isRightToLeft;
        isRightToLeft = isDigit ? isRightToLeft : characters.kind == Kind::RightToLeft;
        const bool isInNumber = isDigit && last == Kind::Digit && signs == 1; // As in 1,000.
        for (size_t i = 0; i < signs && wasRightToLeft && isRightToLeft; ++i)
            letters[letters.size() - 2 - i].level = isInNumber ? 2 : 1;
        letters.back().level = !isRightToLeft ? 0 : isDigit ? 2 : 1;
        last = characters.kind;
        signs = 0;
    }
    return letters;
}

// From left to right as they stand.
std::vector<TextFont::Run> TextFont::runsOf(std::string_view line) const
{
    if (isPlain(line))
        return {{line, m_fonts[0], kAnyScript}};
    std::vector<Run> runs;
    for (const Run& letter : lettersOf(line)) {
        const bool continues = !runs.empty() && runs.back().font == letter.font && runs.back().level == letter.level
            && std::string_view(runs.back().script) == letter.script;
        if (continues)
            runs.back().text = {runs.back().text.data(), runs.back().text.size() + letter.text.size()};
        else
            runs.push_back(letter);
    }
    return runs;
}

TTF_Font* TextFont::ready(const Run& run)
{
    TTF_SetFontDirection(run.font, run.level == 1 ? TTF_DIRECTION_RTL : TTF_DIRECTION_LTR);
    TTF_SetFontScriptName(run.font, run.script); // Without it Arabic letters aren't joined.
    return run.font;
}

int TextFont::lineHeight() const { return std::max(TTF_FontHeight(m_fonts[0]), TTF_FontLineSkip(m_fonts[0])); }

int TextFont::width(std::string_view line) const
{
    int width = 0;
    for (const Run& run : runsOf(line)) {
        int extent = 0;
        if (!run.text.empty())
            TTF_SizeUTF8(ready(run), std::string(run.text).c_str(), &extent, nullptr);
        width += extent;
    }
    return width;
}

size_t TextFont::fittingLength(std::string_view paragraph, int width) const
{
    // Piece by piece: the library looks at all it is given, however little fits.
    constexpr int kPiece = 128;
    size_t length = 0;
    for (bool fits = true; fits && length < paragraph.size();) {
        const std::string_view rest = paragraph.substr(length);
        for (const Run& run : runsOf(rest.substr(0, bytesOf(rest, kPiece)))) {
            int extent = 0;
            int characters = 0;
            if (width > 0)
                TTF_MeasureUTF8(ready(run), std::string(run.text).c_str(), width, &extent, &characters);
            const size_t fitting = bytesOf(run.text, characters);
            length += fitting;
            width -= extent;
            fits = fitting == run.text.size();
            if (!fits)
                break;
        }
    }
    length = std::max(length, bytesOf(paragraph, 1));
    if (length == paragraph.size() || paragraph[length] == ' ')
        return length;
    const size_t space = paragraph.rfind(' ', length - 1);
    return space == std::string::npos || space == 0 ? length : space;
}

Picture TextFont::draw(std::string_view line) const
{
    const auto ink = [](const Run& run) {
        return Picture(TTF_RenderUTF8_Blended(ready(run), std::string(run.text).c_str(), kInk));
    };
    std::vector<Run> runs = runsOf(line);
    if (runs.size() == 1 && runs.front().font == m_fonts[0])
        return ink(runs.front());
    for (const int level : {2, 1}) { // Each direction turns what lies within it.
        const auto isWithin = [level](const Run& run) { return run.level >= level; };
        for (auto start = std::ranges::find_if(runs, isWithin); start != runs.end();) {
            const auto end = std::find_if_not(start, runs.end(), isWithin);
            std::reverse(start, end);
            start = std::find_if(end, runs.end(), isWithin);
        }
    }
    const int margins = 2 * m_outlineWidth;
    std::vector<Picture> inks;
    int width = margins;
    for (const Run& run : runs) {
        inks.push_back(ink(run));
        width += inks.back() ? inks.back()->w - margins : 0;
    }
    Picture all(SDL_CreateRGBSurfaceWithFormat(0, width, lineHeight() + margins, 32, SDL_PIXELFORMAT_ARGB8888));
    int left = 0;
    for (size_t i = 0; all && i < runs.size(); ++i) {
        if (!inks[i])
            continue;
        addInk(*all, *inks[i], left, TTF_FontAscent(m_fonts[0]) - TTF_FontAscent(runs[i].font)); // On one line.
        left += inks[i]->w - margins;
    }
    return all;
}
