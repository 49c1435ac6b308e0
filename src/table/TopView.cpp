#include "table/TopView.h"
#include "engine/platform/Screen.h"

namespace Ordova {
TopViewFrame FitTopView(Engine::Vector2 halfSize, double aspect, TopViewMargins margins) {
    const double width = Engine::Screen::CanvasWidth, height = width / aspect;
    const double metresPerUnit = 2 * std::max(halfSize.x / (width - 2 * margins.Side),
                                              halfSize.y / (height - margins.Above - margins.Below));
    return {height / 2 * metresPerUnit, (margins.Above - margins.Below) / 2 * metresPerUnit};
}
} // namespace Ordova
