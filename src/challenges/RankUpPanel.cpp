#include "challenges/RankUpPanel.h"
#include "backend/PopupQueueItem.h"
#include "backend/WebApiConnection.h"
#include "backend/contracts/GameData.h"
#include "challenges/V2DivisionManager.h"
#include "engine/core/World.h"
#include "engine/ui/LayoutLibrary.h"

namespace Ordova {
inline namespace UI {

void RankUpPanel::Initialize(PanelOwner &owner, Ordova::PanelType panelType) {
    VantikPanel::Initialize(owner, panelType);
    ShowOption = ShowPanelOption::Popup;
    AnimationManager().Rising = View.Dialog;
}

void RankUpPanel::OnCreate() {
    View.Rays->Picture = World().Get<Engine::LayoutLibrary>().Pictures.Read("rays.png");
    DefaultHighlightedButton = View.Continue;
    View.Continue->Clicked.Add(this, &RankUpPanel::OnCloseButtonClicked);
}

void RankUpPanel::ShowPopup(const PopupQueueItem &item) {
    const auto &divisions = mWebConnection->PlayerData->GameData->Divisions;
    const auto *division = V2DivisionManager::GetDivision(divisions, item.DivisionId);
    View.Badge->Picture = V2DivisionManager::GetDivisionSprite(World(), item.DivisionId);
    View.Name->SetText(division ? division->DivisionName : "");
}

} // namespace UI
} // namespace Ordova
