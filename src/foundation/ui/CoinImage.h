#pragma once
#include "engine/ui/Image.h"

namespace Ordova {

// A piece of gold, or a chip, beside an amount.
class CoinImage : public Engine::Image {
public:
    bool IsChip = false;

    void SetProperty(const std::string &name, const std::string &value) override;
    void OnDraw(Engine::Painter &painter) override;

private:
    std::optional<bool> mShowsChip;
};

} // namespace Ordova
