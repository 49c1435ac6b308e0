#include "foundation/ui/GridNavigationAdapter.h"
#include "engine/ui/Selectable.h"
#include <algorithm>

namespace Ordova {
inline namespace UI {

void GridNavigationAdapter::OnFrame() {
    std::vector<int> cells;
    for (Engine::SceneObject *child : gameObject().Children())
        if (child->ActiveSelf()) cells.push_back(child->Id);
    if (cells == mCells) return;
    mCells = std::move(cells);
    Rebuild();
}

void GridNavigationAdapter::Rebuild() {
    std::vector<Engine::Selectable *> cells;
    for (Engine::SceneObject *child : gameObject().Children())
        if (auto *cell = child->FindBelow<Engine::Selectable>(); cell && child->ActiveSelf())
            cells.push_back(cell);
    const int count = int(cells.size()), columns = rectTransform()->Place.Columns,
              rows = (count + columns - 1) / columns;
    for (int i = 0; i < count; ++i) {
        const int row = i / columns, column = i % columns;
        Engine::Navigation &links = cells[i]->Navigation;
        links.Mode = Engine::NavigationMode::Explicit;
        for (auto link : {&links.Left, &links.Right, &links.Up, &links.Down}) // keeps those that lead out
            if (*link && (*link)->Object().FindAbove<GridNavigationAdapter>() == this) *link = nullptr;
        if (column > 0) links.Left = cells[i - 1];
        if (column < columns - 1) links.Right = cells[std::min(i + 1, count - 1)];
        if (row > 0) links.Up = cells[i - columns];
        if (row < rows - 1) links.Down = cells[std::min(i + columns, count - 1)]; // a short last row
    }
}

} // namespace UI
} // namespace Ordova
