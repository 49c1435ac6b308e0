#pragma once
#include "engine/ui/Widget.h"
#include <optional>

namespace Ordova {

// Darkens the whole screen but one place on it, with the colour of its look. Lets touches through.
class Spotlight : public Engine::Widget {
public:
    std::optional<Engine::Rect> Lit; // in its own units; none: all is dark
    double Radius = 24;              // of that place's corners

    void OnDraw(Engine::Painter &painter) override;
};

} // namespace Ordova
