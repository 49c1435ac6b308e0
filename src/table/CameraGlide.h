#pragma once
#include "engine/math/Math.h"
#include "foundation/VantikBehaviour.h"
#include "table/Forward.h"
#include "table/FrameOrder.h"
#include <optional>

namespace Ordova {

// Carries the picture from one camera of a match to the next, where else there would be a cut; also to and
// from the view from above, which has no perspective. It lies over the new camera meanwhile: that one works
// on below, and is the only one that the match knows. A finger that comes down on the table ends it. Sits
// beside a camera of its own.
class CameraGlide : public VantikBehaviour {
public:
    static constexpr int AfterOrder = CameraOrder + 1;

    double Seconds = 0.45;

    void Begin(Engine::Camera &to); // from what was seen last; at once if nothing was
    void OnAfterFrame() override;

private:
    // What a camera sees of the place on the cloth that it looks at. Metres, degrees.
    struct View {
        Engine::Vector3 Place{0}, Turn{0};
        double Distance = 0, HalfHeight = 0; // of the camera; of the picture there
        double Narrowing = 0;                // of what lies behind, a metre: 0 without perspective
        double Raised = 0;                   // the picture, in half heights
    };
    static View Of(const Engine::Camera &camera);
    static View Between(const View &from, const View &to, double share);
    void Show(const View &view);

    Engine::Ref<Engine::Camera> mTo;
    std::optional<View> mSeen, mFrom; // mFrom: while it glides
    double mStart = 0;
};

} // namespace Ordova
