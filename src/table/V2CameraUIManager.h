#pragma once
#include "foundation/VantikBehaviour.h"
#include "table/Forward.h"
#include "table/V2CameraType.h"

namespace Engine {
class Button;
}
namespace Ordova {
inline namespace UI {

// The camera button of a match. On the player's turn it changes between the view from above, which is the
// first one, and that behind the cue, and remembers his choice; on the other player's turn it goes through
// the spectators' views. A double tap on the table does the same.
class V2CameraUIManager : public VantikBehaviour {
public:
    static constexpr int Top = 1, Focus = 2; // the player's choices

    Engine::Ref<Engine::Button> Button; // a match without a picture has none

    void Initialize(TableMatch &match); // also loads the player's choice
    void SetInteraction(bool interaction) { mHasInteraction = interaction; }
    bool HasInteraction() const { return mHasInteraction; }
    int AimCameraIndex() const { return mCamIndex; }

    void ChangeCamera();
    void SelectCamera(int index, bool showMessage);
    void LoadAimCameraPref();
    void SaveAimCameraPref(); // when the player leaves the match
    void ResetCameraDistane();
    static V2CameraType GetAimCameraType(int index);

    void OnFrame() override;

private:
    void OnClick();
    void SetQuickTop(bool quick);

    Engine::Ref<TableMatch> mMatch;
    Engine::Ref<V2CameraManager> mCameraManager;
    int mCamIndex = Top, mPreviousCamIndex = Top;
    bool mHasInteraction = false;
};

} // namespace UI
} // namespace Ordova
