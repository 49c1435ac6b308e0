#pragma once
#include <algorithm>
#include <cstdint>
#include <string_view>
#include <vector>

namespace Engine {

// A stretch of a text in one script and one direction.
struct TextRun {
    uint32_t From, To; // bytes
    int Script;        // as ICU numbers them
    uint8_t Level;     // how deep directions are nested: odd ones run from right to left
};
// In the order in which they are read. The text around them runs from left to right.
std::vector<TextRun> FindRuns(std::string_view text);

// From the order in which a line is read to that in which it stands, from left to right.
template <class Glyph>
void PutInPlace(std::vector<Glyph> &line) {
    int top = 0;
    for (const Glyph &glyph : line) top = std::max<int>(top, glyph.Level);
    for (int level = top; level > 0; --level)
        for (auto end = line.begin(); end != line.end();) {
            const auto within = [level](const Glyph &glyph) { return glyph.Level >= level; };
            const auto first = std::find_if(end, line.end(), within);
            end = std::find_if_not(first, line.end(), within);
            std::reverse(first, end);
        }
}

} // namespace Engine
