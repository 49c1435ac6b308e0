#pragma once
#include "engine/ui/Picture.h"
#include "foundation/MatchKinds.h"
#include "foundation/VantikBehaviour.h"
#include <map>

namespace Ordova {

// The table behind the screens of the lobby: that of a discipline, seen from low down, as if someone had just
// left it. Sits on an object that is neither moved nor scaled.
class TableBackdrop : public VantikBehaviour {
public:
    void Show(GameType type);
    void SetDrawn(bool drawn); // false while a screen hides all of it: saves the work

    // What is shown now, far out of focus, for screens that cover it. None without a renderer.
    Engine::PicturePtr Blurred();

    void OnCreate() override;

private:
    Engine::SceneObject &Build(GameType type);
    void PlaceEye(Engine::SceneObject &scene, GameType type) const;
    std::map<GameType, Engine::Ref<Engine::SceneObject>> mTables;
    GameType mShown = GameType::EightBall;
    struct {
        Engine::PicturePtr Picture;
        GameType Type;
        int Width, Height;
    } mBlurred{};
};

} // namespace Ordova
