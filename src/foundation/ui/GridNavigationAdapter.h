#pragma once
#include "foundation/VantikBehaviour.h"
#include <vector>

namespace Ordova {
inline namespace UI {

// Links the cells of a grid for keys and pads, row by row, and again whenever cells come or go. Sits on the
// grid. Whoever selects a cell by keys sees it: scroll views do that by themselves.
class GridNavigationAdapter : public VantikBehaviour {
public:
    void Rebuild();
    void OnFrame() override;

private:
    std::vector<int> mCells; // object ids
};

} // namespace UI
} // namespace Ordova
