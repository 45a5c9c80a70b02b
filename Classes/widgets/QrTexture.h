#pragma once

#include <memory>
#include <string>

class Texture;

// The text as a QR code, one pixel a module. Null when the text is too long for one.
std::shared_ptr<Texture> qrTexture(const std::string& text);
