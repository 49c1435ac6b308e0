#pragma once
#include <cstdint>
#include <memory>
#include <string_view>
#include <vector>

namespace Engine {

// The letters of all languages of the game. Faces are opened when a text first needs them. Needs no window.
class Fonts {
public:
    static Fonts &Shared(); // throws when the interface's own fonts are missing

    struct Glyph {
        uint16_t Face;
        uint32_t Id;
        uint32_t Byte;                   // of the text, where its letter begins
        float Advance, OffsetX, OffsetY; // in sizes
        uint8_t Level;                   // see TextRun
        bool Spaced;                     // may stand apart from the next one: Thai and joined letters may not
    };
    // All glyphs of a text in the order in which they are read; PutInPlace gives them their places in a line.
    // A stretch in one script is written in one font. Signs that no font has, such as new emoji, are left
    // out.
    std::vector<Glyph> Shape(std::string_view text, int weight);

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
