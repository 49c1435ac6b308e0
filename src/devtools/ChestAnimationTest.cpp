/*
 * Plays a chest in two stages on one container: first the closed picture, then on Play a shake
 * that leads into the opening.
 */
#include "devtools/ChestAnimationTest.h"
#include "backend/PictureUrls.h"
#include "economy/ChestAnimation.h"
#include "foundation/ui/RemotePictures.h"
#include <string>

namespace Ordova {
constexpr const char *Chest = "WoodenChest";

void ChestAnimationTest::OnCreate() {
    // OnIdleClicked finds this component on the object, so it is added before the first call
    // below.
    gameObject().Add<RemotePictures>();
    View.Idle->Clicked.Add(this, &ChestAnimationTest::OnIdleClicked);
    View.Play->Clicked.Add(this, &ChestAnimationTest::OnPlayClicked);
    OnIdleClicked();
}

void ChestAnimationTest::OnIdleClicked() {
    gameObject().Find<RemotePictures>()->Show(*View.AnimationContainer, HelperManager::GetImageUrl(Chest));
}

void ChestAnimationTest::OnPlayClicked() {
    // The closed picture is cleared only in the callback, so that there is something to shake
    // until then.
    ChestAnimation::Shake(*this, *View.AnimationContainer, [this] {
        gameObject().Find<RemotePictures>()->Clear(View.AnimationContainer->Object());
        ChestAnimation::Open(*this, *View.AnimationContainer, Chest);
    });
}

} // namespace Ordova
