#pragma once
#include "engine/ui/Widget.h"

namespace Engine {

// Shows a share: filled from the left, or from the right when Place.Reversed.
class Bar : public Widget {
public:
    double Value = 0; // 0..1

    void SetProperty(const std::string &name, const std::string &value) override;
    void OnDraw(Painter &painter) override;
};

} // namespace Engine
