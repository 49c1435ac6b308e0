#pragma once
#include "engine/ui/Widget.h"
#include <optional>

namespace Ordova {

// Sparks that fly once from the middle of the widget to its edges, in the tint of its look.
class Sparks : public Engine::Widget {
public:
    void Burst();
    void OnDraw(Engine::Painter &painter) override;

private:
    std::optional<double> mBegan; // real time
};

} // namespace Ordova
