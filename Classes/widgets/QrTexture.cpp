#include "widgets/QrTexture.h"

#include <vector>

#include <qrcodegen/qrcodegen.h>

#include "engine/Log.h"
#include "engine/Texture.h"

std::shared_ptr<Texture> qrTexture(const std::string& text)
{
    std::vector<uint8_t> code(qrcodegen_BUFFER_LEN_MAX);
    std::vector<uint8_t> scratch(qrcodegen_BUFFER_LEN_MAX);
    if (!qrcodegen_encodeText(text.c_str(), scratch.data(), code.data(), qrcodegen_Ecc_LOW, qrcodegen_VERSION_MIN,
            qrcodegen_VERSION_MAX, qrcodegen_Mask_AUTO, true)) {
        log(LogLevel::Error, "", "QR code: the text is too long: %zu characters", text.size());
        return nullptr;
    }
    const int size = qrcodegen_getSize(code.data());
    std::vector<uint8_t> modules;
    modules.reserve(static_cast<size_t>(size * size));
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x)
            modules.push_back(qrcodegen_getModule(code.data(), x, y) ? 0 : 255);
    return Texture::createFromIntensities(modules, size);
}
