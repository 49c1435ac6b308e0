#include "engine/render/Png.h"
#include <png.h>
#include <stdexcept>

namespace Engine {

void WritePng(const std::filesystem::path &file, const Picture &picture) {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = unsigned(picture.Width);
    image.height = unsigned(picture.Height);
    image.format = PNG_FORMAT_RGBA;
    if (!png_image_write_to_file(&image, file.c_str(), 0, picture.Pixels.data(), 0, nullptr))
        throw std::runtime_error("Can't write " + file.string() + ": " + image.message);
}

} // namespace Engine
