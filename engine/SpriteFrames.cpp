#include "engine/SpriteFrames.h"

#include <filesystem>
#include <unordered_map>

#include "engine/Files.h"
#include "engine/JsonFile.h"
#include "engine/Texture.h"

namespace {
struct Sheet {
    std::string path {};
    std::shared_ptr<Texture> texture {};
};

struct Entry {
    std::string sheet {};
    Rect rect {};
};

struct Cache {
    std::unordered_map<std::string, Sheet> sheets {}; // By the name once given.
    std::unordered_map<std::string, Entry> frames {};
};

Cache& cache()
{
    static auto* const kept = new Cache; // Outlives every object.
    return *kept;
}

// The picture beside the sheet comes first: several folders may hold pictures of one name.
std::shared_ptr<Texture> loadPicture(const JsonFile& file, const std::string& image)
{
    const std::string beside = std::filesystem::path(file.path()).replace_filename(image).string();
    return Texture::create(Files::exists(beside) ? beside : image);
}

std::unordered_map<std::string, Entry> readFrames(
    JsonFile& file, const rapidjson::Value& frames, const std::string& sheet, Size picture)
{
    std::unordered_map<std::string, Entry> found;
    for (const auto& member : frames.GetObject()) {
        const auto& value = member.value;
        if (!value.IsArray() || value.Size() != 4) {
            file.reject(value, "x, y, width and height are wanted");
            break;
        }
        const Rect rect {
            {file.number(value[0]), file.number(value[1])}, {file.number(value[2]), file.number(value[3])}};
        if (rect.minX() < 0 || rect.minY() < 0 || rect.size.width < 0 || rect.size.height < 0
            || rect.maxX() > picture.width || rect.maxY() > picture.height)
            file.reject(value, "lies outside the picture");
        found[member.name.GetString()] = {.sheet = sheet, .rect = rect};
    }
    return found;
}
}

bool SpriteFrames::addSheet(const std::string& name)
{
    const auto known = cache().sheets.find(name);
    if (known != cache().sheets.end() && known->second.path == Files::fullPath(name))
        return true;

    JsonFile file("sheet", name);
    file.rejectUnknownKeys(file.root(), {"image", "frames"});
    const auto* image = file.member(file.root(), "image");
    const auto* frames = file.member(file.root(), "frames");
    if (!file.hasFailed() && !(image && frames && file.isObject(*frames)))
        file.reject(file.root(), "\"image\" and \"frames\" are wanted");
    const std::string picture = file.hasFailed() ? "" : file.text(*image);
    if (file.hasFailed())
        return file.finish();
    const auto texture = loadPicture(file, picture);
    if (!texture)
        return false; // Told by the texture.
    auto fresh = readFrames(file, *frames, name, texture->size());
    if (!file.finish())
        return false;

    removeSheet(name);
    cache().sheets[name] = {.path = file.path(), .texture = texture};
    for (auto& [frame, entry] : fresh)
        cache().frames[frame] = std::move(entry);
    return true;
}

void SpriteFrames::removeSheet(const std::string& name)
{
    std::erase_if(cache().frames, [&](const auto& frame) { return frame.second.sheet == name; });
    cache().sheets.erase(name);
}

void SpriteFrames::dropUnused()
{
    std::vector<std::string> unused;
    for (const auto& [name, sheet] : cache().sheets) {
        const auto sharesPicture = [&](const auto& other) { return other.second.texture == sheet.texture; };
        const auto sheets = std::ranges::count_if(cache().sheets, sharesPicture);
        if (sheet.texture.use_count() <= sheets + 1) // And the texture's own cache.
            unused.push_back(name);
    }
    for (const auto& name : unused)
        removeSheet(name);
}

bool SpriteFrames::has(const std::string& name) { return cache().frames.contains(name); }

SpriteFrame SpriteFrames::get(const std::string& name)
{
    const auto found = cache().frames.find(name);
    if (found == cache().frames.end())
        return {};
    return {.texture = cache().sheets[found->second.sheet].texture, .rect = found->second.rect};
}
