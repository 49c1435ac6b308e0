#pragma once
#include "engine/core/ObjectTemplate.h"
#include "engine/ui/Image.h"
#include "foundation/VantikBehaviour.h"

namespace Ordova {

// Shows a cue in 3D, without a background, and lets the player turn it and come closer, also with a pad's
// right stick and its triggers. Sits on the image that shows it.
class CueInspector : public VantikBehaviour {
public:
    double Xspeed = 180, Yspeed = 90; // degrees that a drag across the whole screen turns and tilts it
    bool IsZoomEnabled = true, IsControlActive = true;
    bool IsInSquare = false; // where there is no room for a cue that lies down, it points away

    void InspectCue(const std::string &name,
                    const Engine::ObjectTemplate &model); // the shown one stays as it is turned
    void Clear();                                         // before another showing

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;
    void OnFrame() override;

private:
    void Turn(Engine::Vector2 pixels);
    void Place();

    Engine::Ref<Engine::SceneObject> mStage, mHolder, mEye, mCurrentCue;
    std::string mName;
    double mYaw = 0, mTilt = 0, mZoom = 1; // mZoom: share of the usual distance
};

} // namespace Ordova
