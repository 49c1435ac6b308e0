#pragma once
#include "engine/math/Curve.h"
#include "foundation/VantikBehaviour.h"
#include <vector>

namespace Engine {
class Camera;
}
namespace Ordova {
inline namespace UI {

// Strolls through the room with a camera of its own, from spot to spot and round again, before a match starts
// and after it has ended. Registers itself with the camera manager.
class V2RoomWanderer : public VantikBehaviour {
public:
    Engine::Ref<Engine::Camera> WanderCam;
    std::vector<Engine::Ref<Engine::SceneObject>> Spots; // where it stands and how it looks
    double WanderSpeed = 1;                              // stretches a second
    Engine::Curve AnimCurve{{{0, 0}, {1, 1}}};           // progress on a stretch

    void StartWandering(); // from the first spot; does nothing without one
    void StopWander() { mIsWandering = false; }
    bool IsWandering() const { return mIsWandering; }

    void OnCreate() override;
    void OnFrame() override;

private:
    void NextSpot();

    int mSpotIndex = 0;
    double mProgress = 0;
    Engine::Vector3 mFromPosition{0};
    Engine::Quaternion mFromRotation = Engine::NoRotation;
    bool mIsWandering = false;
};

} // namespace UI
} // namespace Ordova
