#pragma once
#include "engine/render/FrameBlock.h"
#include "engine/render/Material.h"
#include "engine/render/SceneDraws.h"

namespace Engine {

// All that a picture of the scene was made of. Made of the same once more, it would look the same.
class Ingredients {
public:
    // Remembers what the next picture is made of; light counts up whenever that falls otherwise. False: of
    // the same as the last one.
    bool Take(const FrameBlock &frame, uint64_t light, const SceneDraws &draws);

private:
    struct Thing {
        Engine::Material Material;
        uint64_t Mesh; // its edition; 0: a sphere
        Matrix4 Place;
        Vector4 Color, Pattern;

        explicit Thing(const SceneDraw &draw);
        bool IsSame(const SceneDraw &draw) const;
    };
    FrameBlock mFrame{};
    uint64_t mLight = 0;
    std::vector<Thing> mThings;
};

} // namespace Engine
