#define ZX_USE_UTF8
#include "social/QRCode.h"
#include <ZXing/ReadBarcode.h>
#include <algorithm>
#include <qrencode.h>

namespace Ordova::QRCode {

Engine::PicturePtr Encode(const std::string &text) {
    constexpr int smallest = 512; // pixels
    constexpr uint8_t ink[] = {10, 16, 18, 255};
    const std::unique_ptr<::QRcode, decltype(&QRcode_free)> code(
        QRcode_encodeString8bit(text.c_str(), 0, QR_ECLEVEL_M), &QRcode_free);
    if (!code) return nullptr; // longer than any code can be
    const int scale = smallest / code->width + 1;
    Engine::Picture picture;
    picture.Width = picture.Height = code->width * scale;
    picture.Pixels.resize(size_t(picture.Width) * size_t(picture.Height) * 4);
    for (int y = 0; y < picture.Height; ++y)
        for (int x = 0; x < picture.Width; ++x)
            if (code->data[y / scale * code->width + x / scale] & 1)
                std::ranges::copy(ink, &picture.Pixels[size_t(y * picture.Width + x) * 4]);
    return std::make_shared<Engine::Picture>(std::move(picture));
}

static std::optional<std::string> Read(const std::vector<uint8_t> &grey, const Engine::Picture &picture) {
    const auto found =
        ZXing::ReadBarcode({grey.data(), picture.Width, picture.Height, ZXing::ImageFormat::Lum},
                           ZXing::DecodeHints().setFormats(ZXing::BarcodeFormat::QRCode));
    return found.isValid() ? std::optional(found.text()) : std::nullopt;
}

std::optional<std::string> Decode(const Engine::Picture &picture) {
    std::vector<uint8_t> grey(size_t(picture.Width) * size_t(picture.Height));
    for (size_t i = 0; i < grey.size(); ++i) {
        const uint8_t *pixel = &picture.Pixels[i * 4];
        const int light = (pixel[0] * 77 + pixel[1] * 151 + pixel[2] * 28) >> 8;
        grey[i] = uint8_t(255 - (255 - light) * pixel[3] / 255); // as on white
    }
    if (auto text = Read(grey, picture)) return text;
    for (uint8_t &light : grey) light = uint8_t(255 - light); // some versions show theirs light on dark
    return Read(grey, picture);
}

} // namespace Ordova::QRCode
