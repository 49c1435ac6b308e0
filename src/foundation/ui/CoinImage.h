#pragma once
#include "engine/ui/Widget.h"

namespace Ordova {

// A piece of gold, or a chip by its look.
class CoinImage : public Engine::Widget {
public:
    void OnDraw(Engine::Painter &painter) override;
};

} // namespace Ordova
