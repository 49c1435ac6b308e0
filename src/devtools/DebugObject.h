#pragma once
#include "devtools/DebugAttribute.h"
#include "engine/math/Math.h"
#include "foundation/VantikBehaviour.h"
#include <string>
#include <vector>

namespace Engine {
class Camera;
class Text;
} // namespace Engine
namespace Ordova {

// Writes beside an object, on the screen, what it is called, where it stands and how its marked values are.
class DebugObject : public VantikBehaviour {
public:
    static constexpr int AfterOrder = 110; // the cameras stand

    Engine::Vector2 InfoOffset{0}; // pixels
    bool Name = true, Position = true, Attributes = true;
    bool PrecisionFloat = false; // each coordinate on a line of its own
    // In a match the drawn thing stands elsewhere than the simulated one, which this sits on.
    Engine::Ref<Engine::SceneObject> Drawn;

    std::string Info() const;

    void OnCreate() override;
    void OnEnable() override;
    void OnAfterFrame() override;
    void OnDisable() override;
    void OnDestroy() override;

private:
    const Engine::Camera *FindCamera() const; // that the picture is taken with

    Engine::Ref<Engine::Text> mInfoText;
    std::vector<DebugAttribute> mFields;
    bool mIsBlind = false; // there was no camera in the last frame
};

} // namespace Ordova
