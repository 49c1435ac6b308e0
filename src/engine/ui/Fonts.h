#pragma once
#include <cstdint>
#include <memory>
#include <string_view>
#include <vector>

namespace Engine {

// The letters of all languages of the game. Faces are opened when a text first needs them. Needs no window.
class Fonts {
public:
    static Fonts &Shared();

    struct Glyph {
        uint16_t Face;
        uint32_t Id;
        uint32_t Byte;                   // of the text, where its letter begins
        float Advance, OffsetX, OffsetY; // in sizes
    };
    // All glyphs of a text in one line, from left to right.
    std::vector<Glyph> Shape(std::string_view text, int weight);
    bool CanBeSpaced(uint16_t face) const; // Thai can't

    struct Bitmap {
        int Left = 0, Top = 0, Width = 0, Height = 0; // pixels right of and above the glyph's origin
        std::vector<uint8_t> Coverage;
    };
    // quarter: how many quarters of a pixel it stands to the right.
    Bitmap Draw(uint16_t face, uint32_t id, double pixels, int quarter);

    uint16_t IconFace();
    uint32_t IconGlyph(uint32_t letter);

private:
    Fonts();
    ~Fonts();
    struct System;
    std::unique_ptr<System> mSystem;
};

} // namespace Engine
