#pragma once
#include "engine/ui/Shapes.h"
#include <optional>
#include <string>
#include <vector>

namespace Engine {

// What the style sheet says of a widget. Ink and type pass on to the widgets inside it; the rest is its own.
struct Look {
    std::optional<Color> Fill, Fill2, Edge, Tint; // Fill2: the lower end of a gradient
    std::optional<float> EdgeWidth, Radius, Shadow, PadX, PadY, Gap, Width, Height, Centre;
    std::optional<float> Solid; // 1: catches touches, so that nothing below it gets them

    std::optional<Color> Ink;
    std::optional<float> Size, Weight, Track, Caps, IconSize;

    void Put(const Look &over); // what `over` says replaces what was here
    Look Inherited() const;
    bool operator==(const Look &) const = default;
};

// A look of the style sheet with its forms: "choice:on" is how a choice looks while it is on. The later ones
// lie over the earlier.
struct LookForms {
    enum Form { Normal, On, Over, Selected, Down, Disabled, Count };
    static constexpr const char *Names[] = {"", "on", "over", "selected", "down", "disabled"};
    std::string Name;
    Look Forms[Count];
    bool Has[Count] = {}, Said[Count] = {}; // Said: by its own lines, not by the look that it is built on
};

// Names a look in code. The build writes one for each look into views/Looks.h, so that a slip doesn't
// compile: strip->SetLook(Looks::Alert).
struct LookName {
    const char *Text;
};

// A sign: a letter of the icon font, or boxes in a square of 1, the first drawn as an outline.
struct IconShape {
    uint32_t Letter = 0;
    std::vector<Rect> Boxes;
};

} // namespace Engine
