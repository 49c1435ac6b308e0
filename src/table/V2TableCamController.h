#pragma once
#include "engine/math/Math.h"
#include "foundation/VantikBehaviour.h"
#include "table/Forward.h"
#include <vector>

namespace Ordova {

// The cameras that belong to a table: from above, from the side, and the overview after a shot.
class V2TableCamController : public VantikBehaviour {
public:
    static constexpr double SixteenByNineRatio = 1.7777778;
    Engine::Vector2 TableHalfSize{1}; // half length and half width with the rails, in metres

    Engine::Ref<Engine::Camera> TopCamera, SideCamera, TournamentCamera;
    std::vector<Engine::Ref<Engine::SceneObject>> SideCamPositions;
    Engine::Ref<Engine::SceneObject> WhiteBall, RepositionBall; // what the side camera looks at

    void InitReferences(V2CameraManager &cameraManager);
    void SetTopCameraSize(); // shows the whole table between the match's controls
    void ChangeTargetToWhiteBall();
    void ChangeTargetToRepositionBall();

    void OnStart() override;

private:
    Engine::Ref<V2CameraManager> mCameraManager;
};

} // namespace Ordova
