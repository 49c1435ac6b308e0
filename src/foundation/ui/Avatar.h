#pragma once
#include "engine/ui/Image.h"

namespace Ordova {

// A player: the picture, or the initials while there is none, and a ring that shows the time left.
class Avatar : public Engine::Image {
public:
    std::string Initials;
    void SetName(const std::string &name); // whose first letters they are: "Elena M." has EM
    double Time = -1;                      // share of the ring; below 0: none

    void SetProperty(const std::string &name, const std::string &value) override;
    Engine::Vector2 ContentSize(double) override { return Engine::Vector2(0); }
    void OnDraw(Engine::Painter &painter) override;
};

} // namespace Ordova
