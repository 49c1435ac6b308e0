#include "table/TopView.h"
#include "engine/platform/Screen.h"

namespace Ordova {
bool TopViewMargins::HasRoomBeside(double aspect) {
    constexpr double least = 2.05; // else they would take more at the sides than they give back above
    return aspect > least;
}
TopViewMargins TopViewMargins::On(double aspect) {
    return HasRoomBeside(aspect) ? TopViewMargins{.Above = 140, .Side = 314} : TopViewMargins{};
}

TopViewFrame FitTopView(Engine::Vector2 halfSize, double aspect) {
    const TopViewMargins margins = TopViewMargins::On(aspect);
    const double width = Engine::Screen::CanvasWidth(aspect), height = width / aspect;
    const double metresPerUnit = 2 * std::max(halfSize.x / (width - 2 * margins.Side),
                                              halfSize.y / (height - margins.Above - margins.Below));
    return {height / 2 * metresPerUnit, (margins.Above - margins.Below) / 2 * metresPerUnit};
}
} // namespace Ordova
