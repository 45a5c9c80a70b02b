#include "widgets/QrTexture.h"

#include <vector>

#include <qrcodegen/qrcodegen.hpp>

#include "engine/Log.h"
#include "engine/Texture.h"

std::shared_ptr<Texture> qrTexture(const std::string& text)
try {
    const auto code = qrcodegen::QrCode::encodeText(text.c_str(), qrcodegen::QrCode::Ecc::LOW);
    const int size = code.getSize();
    std::vector<uint8_t> modules;
    modules.reserve(static_cast<size_t>(size * size));
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x)
            modules.push_back(code.getModule(x, y) ? 0 : 255);
    return Texture::createFromIntensities(modules, size);
} catch (const qrcodegen::data_too_long&) {
    log(LogLevel::Error, "", "QR code: the text is too long: %zu characters", text.size());
    return nullptr;
}
