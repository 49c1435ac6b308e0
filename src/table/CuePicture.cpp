#include "table/CuePicture.h"
#include "engine/core/World.h"
#include "engine/platform/Screen.h"
#include "engine/render/Camera.h"
#include "engine/render/CameraPicture.h"
#include "engine/render/ContactShadow.h"
#include "table/CueStickModel.h"
#include "table/look/CueLook.h"

namespace Ordova {
using Engine::Vector3;

void CuePicture::OnCreate() {
    constexpr double aboveCloth = 0.4, far = 6; // metres
    transform().LocalPosition = {0, aboveCloth, 0};
    mEye = gameObject().Child("Eye");
    mEye->Transform.LocalPosition = {0, far, -CueLength / 2};
    mEye->Transform.LocalRotation = Engine::FromEuler({90, 0, 0});
    mEye->Add<Engine::Camera>([](Engine::Camera &camera) {
        camera.FieldOfView = 2 * std::atan(CueLength / 2 / far) * Engine::RadiansToDegrees;
        camera.NearPlane = far / 2;
    });
    mEye->Add<Engine::CameraPicture>(Width, Height);
}
void CuePicture::OnFrame() {
    // Not while somebody only wants a later moment, or the window is minimised.
    const bool isDrawn = World().Draw && World().Get<Engine::Screen>().Shown;
    if (mFramesLeft > 0 && isDrawn && --mFramesLeft == 0) mEye->SetActive(false);
}

const Engine::PicturePtr &CuePicture::Shown() const {
    return mEye->Find<Engine::CameraPicture>()->Shown();
}

void CuePicture::Show(const Engine::ObjectTemplate &model) {
    constexpr double thicker = 3;
    constexpr int enough = 10; // frames
    if (mCue) mCue->Destroy();
    mCue = gameObject().Child("Cue", false); // comes to life without what moves, sounds or shades the table
    mCue->Transform.LocalScale = Vector3(thicker, thicker, 1) / CueUnitsPerMetre;
    const Engine::SceneObject &cue = model(*mCue);
    for (const auto &effect : cue.Find<CueStickModel>()->CueStickEffects)
        effect->gameObject().SetActive(false);
    cue.FindBelow<Engine::ContactShadow>()->SetEnabled(false);
    mEye->Find<Engine::CameraPicture>()->Show(*mCue);
    mCue->SetActive(true);
    mEye->SetActive(true);
    mFramesLeft = enough;
}

} // namespace Ordova
