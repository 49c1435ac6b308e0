#include "match_ui/V2PracticeController.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Text.h"
#include "foundation/CrossPlatformInput.h"
#include "foundation/Localization.h"
#include "match/V2PracticeMode.h"
#include "match/V2PracticeReposition.h"
#include "match/V2VantikGameManager.h"
#include "match_ui/IngameUIManager.h"
#include "table/V2CameraUIManager.h"
#include <utility>

namespace Ordova {
inline namespace UI {

void V2PracticeController::Initialize(IngameUIManager &interface) {
    mInterface = interface;
    const auto onClick = [this](Engine::Button &button, auto action) {
        button.Clicked.Add(Engine::Ref<Engine::Component>(this), [this, action] {
            action();
            mInterface->PlaySound(SoundType::ButtonClick, true);
        });
    };
    onClick(*View.Reset, [this] { mInterface->PracticeResetTable(); });
    onClick(*View.Replay, [this] { mInterface->GameManager->GamePracticeMode->ReplayShot(); });
    onClick(*View.Move, [this] { mInterface->GameManager->GamePracticeMode->ToggleReposition(); });
    View.Replay->Interactable = false; // before the first shot
}

void V2PracticeController::SetInteractionReplayReset(bool interaction) {
    View.Reset->Object().SetActive(interaction);
    View.Replay->Object().SetActive(interaction);
    mInterface->CameraUIMgr->SetInteraction(interaction);
    View.Move->On = !interaction;
    View.Move->Object().FindBelow<Engine::Text>()->SetKey(interaction ? "ID_MoveBalls" : "ID_Ok");
    View.Move->Object().FindBelow<Engine::Icon>()->SetSign(interaction ? "cursor-move" : "check");
    mInterface->SetInfoMessageNoWait("", interaction ? "" : Localization::Localize("ID_MoveBallsTip"), -1,
                                     false);
}
void V2PracticeController::SetInteractionReposition(bool interaction) {
    View.Move->Interactable = interaction;
}

void V2PracticeController::ShowTooltip() {
    mShowsTooltip = true;
    mInterface->SetInfoMessageNoWait(Localization::Localize("ID_TableCleared"),
                                     Localization::Localize("ID_TableClearedTip"), -1, false);
}
void V2PracticeController::OnFrame() {
    if (mShowsTooltip && CrossPlatformInput::GetPrimaryHitInput() && std::exchange(mShowsTooltip, false))
        mInterface->HideInfoMessage();
}

} // namespace UI
} // namespace Ordova
