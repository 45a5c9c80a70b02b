#pragma once

#include <memory>
#include <string>

#include "engine/Geometry.h"

class Texture;

// A part of a texture, in pixels from its top left.
struct SpriteFrame {
    std::shared_ptr<Texture> texture {};
    Rect rect {};
};

// The frames of all loaded sheets, by name. Living sprites keep theirs when a sheet is removed.
namespace SpriteFrames {
bool addSheet(const std::string& file); // Adding the same file twice changes nothing.
void removeSheet(const std::string& file); // By the name once given; drops only frames that are still its own.
void dropUnused(); // Before Texture::dropUnused().
bool has(const std::string& name);
SpriteFrame get(const std::string& name); // No texture when unknown.
}
