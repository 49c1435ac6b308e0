#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

// Pixels in memory: what an Image shows. Needs no window; the renderer takes it over when it is first drawn,
// and gives its own copy back when nobody holds the picture any more. Don't change one that is being shown.
struct Picture {
    int Width = 0, Height = 0;
    std::vector<uint8_t> Pixels; // RGBA, upper row first

    // From the bytes of a PNG or JPEG file, in a time that its size bounds. None when they are damaged, or
    // when there are more pixels.
    static constexpr int MostPixels = 4096 * 4096;
    static std::shared_ptr<const Picture> Decode(std::string_view bytes, int mostPixels = MostPixels);
    void SavePng(const std::string &file) const; // throws when the file can't be written
};
using PicturePtr = std::shared_ptr<const Picture>;

} // namespace Engine
