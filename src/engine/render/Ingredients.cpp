#include "engine/render/Ingredients.h"
#include "engine/render/Mesh.h"
#include <utility>

namespace Engine {

static uint64_t EditionOf(Mesh *mesh) {
    return mesh ? mesh->Edition() : 0;
}

Ingredients::Thing::Thing(const SceneDraw &draw)
    : Material(*draw.Material), Mesh(EditionOf(draw.Mesh)), Place(draw.Place), Color(draw.Color),
      Pattern(draw.Pattern) {}

bool Ingredients::Thing::IsSame(const SceneDraw &draw) const {
    return Place == draw.Place && Mesh == EditionOf(draw.Mesh) && Color == draw.Color &&
           Pattern == draw.Pattern && Material == *draw.Material;
}

bool Ingredients::Take(const FrameBlock &frame, uint64_t light, const SceneDraws &draws) {
    bool isNew = std::exchange(mLight, light) != light || mFrame != frame || mThings.size() != draws.size();
    mFrame = frame;
    if (mThings.size() > draws.size()) mThings.erase(mThings.begin() + long(draws.size()), mThings.end());
    for (size_t i = 0; i < draws.size(); ++i) {
        if (i == mThings.size())
            mThings.emplace_back(draws[i]);
        else if (!mThings[i].IsSame(draws[i])) {
            mThings[i] = Thing(draws[i]);
            isNew = true;
        }
    }
    return isNew;
}

} // namespace Engine
