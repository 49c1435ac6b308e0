#pragma once
#include "engine/ui/Widget.h"

namespace Ordova {

// Balls in a triangle, or in a line with a cushion under each. Their colours, or numbers, take turns.
class RackImage : public Engine::Widget {
public:
    std::vector<std::string> Balls; // "8", or the look of a plain ball: "red"
    int Count = 1;
    int Columns = 0; // above 0: a line of so many

    void SetProperty(const std::string &name, const std::string &value) override;
    void OnDraw(Engine::Painter &painter) override;
};

} // namespace Ordova
