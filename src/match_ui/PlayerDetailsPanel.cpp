#include "match_ui/PlayerDetailsPanel.h"
#include "match/V2VantikGameManager.h"
#include "match_ui/IngameUIManager.h"

namespace Ordova {
inline namespace UI {

void PlayerDetailsPanel::SetUp(IngameUIManager &interface) {
    Initialize(interface);
    mInterface = interface;
    mLeftPlayerInfo.emplace(interface, View.Cards->Object());
    mRightPlayerInfo.emplace(interface, View.Cards->Object());
    DefaultHighlightedButton = View.Close;
    View.Close->Clicked.Add(Engine::Ref<Engine::Component>(this), [this] {
        mInterface->PlaySound(SoundType::ButtonClick, true);
        HidePanel();
    });
}

void PlayerDetailsPanel::ShowPanel(bool isInputAffected) {
    const V2PlayerManager &players = *mInterface->GameManager->GamePlayerManager;
    mLeftPlayerInfo->UpdateData(*players.ThisPlayer());
    mRightPlayerInfo->UpdateData(*players.OtherPlayer());
    GuiPanel::ShowPanel(isInputAffected);
}

} // namespace UI
} // namespace Ordova
