#pragma once
#include "engine/render/Ingredients.h"
#include "engine/render/Registered.h"
#include "engine/ui/Picture.h"

namespace Engine {

// What a camera sees, as a picture without a background that an Image shows: a cue that turns in a box. Sits
// beside its camera, which draws nothing else then.
//
//     auto &view = eye.Add<CameraPicture>(800, 600);
//     view.Show(cue);
//     image->Picture = view.Shown();
//
// What it shows stands in the light of the scene, wherever it is put, and no other camera sees it.
class CameraPicture : public Registered<CameraPicture> {
public:
    CameraPicture(int width, int height); // pixels

    void Show(SceneObject &thing); // with all that is below it by now
    const PicturePtr &Shown() const { return mShown; }
    Ingredients Drawn; // by the renderer, in that picture

    void OnCreate() override;

private:
    const PicturePtr mShown; // without pixels: the renderer has them
};

} // namespace Engine
