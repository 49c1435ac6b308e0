#pragma once
#include "engine/core/ObjectTemplate.h"
#include "engine/ui/Picture.h"
#include "foundation/VantikBehaviour.h"

namespace Ordova {

// A picture of a cue for the power bar: upright, its tip above, and thicker than it is. The cue lies in the
// light of the table's lamp, where only this picture sees it.
class CuePicture : public VantikBehaviour {
public:
    static constexpr int Width = 66, Height = 750; // pixels

    void Show(const Engine::ObjectTemplate &model);
    const Engine::PicturePtr &Shown() const;

    void OnCreate() override;
    void OnFrame() override;

private:
    Engine::Ref<Engine::SceneObject> mEye, mCue;
    int mFramesLeft = 0; // until the picture is done
};

} // namespace Ordova
