#include "engine/render/DetailLevels.h"
#include <algorithm>

namespace Engine {

void DetailLevels::Force(int level) {
    mLevel = std::clamp(level, 0, std::max(int(Levels.size()) - 1, 0));
    for (size_t i = 0; i < Levels.size(); ++i) Levels[i]->SetActive(int(i) == mLevel);
}

} // namespace Engine
