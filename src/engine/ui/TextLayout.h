#pragma once
#include "engine/ui/Shapes.h"
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

// A text with its letters in their places: tags read, capitals made, scripts shaped, lines broken.
struct TextLayout {
    struct Request {
        double Size = 28;
        int Weight = 400;
        double Track = 0; // room between letters, as a share of the size; never for Thai
        bool Capitals = false;
        bool Rich = false; // reads tags
        double Width = 0;  // where lines end; 0: only at line breaks in the text
        int Lines = 1;     // the last one ends in dots where there is more
        const char *Locale = "en-US";
    };
    struct Glyph {
        uint16_t Face;
        uint32_t Id;
        float X, Y; // of its origin: from the left end of its line, and above the base line
        Color Ink;  // Transparent: the label's own
    };
    struct Line {
        std::vector<Glyph> Glyphs;
        double Width = 0;
    };
    std::vector<Line> Lines;
    double Width = 0; // of the longest line
    double Size = 0;
    bool Cut = false; // there was more

    static constexpr double LineHeight = 1.36; // of the size

    TextLayout() = default;
    TextLayout(std::string_view text, const Request &request);
};

} // namespace Engine
