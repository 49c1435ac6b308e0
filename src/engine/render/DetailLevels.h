#pragma once
#include "engine/core/Component.h"
#include "engine/core/SceneObject.h"
#include <vector>

namespace Engine {

// Versions of one thing, from fine to coarse, of which one is active at a time.
class DetailLevels : public Component {
public:
    std::vector<Ref<SceneObject>> Levels;
    void Force(int level); // beyond the last one: the last
    int Level() const { return mLevel; }

private:
    int mLevel = 0;
};

} // namespace Engine
