#include "challenges/RankUpPanel.h"
#include "backend/PopupQueueItem.h"
#include "backend/WebApiConnection.h"
#include "engine/core/World.h"
#include "player_ui/V2DivisionManager.h"
#include "protocol/GameData.h"

namespace Ordova {
inline namespace UI {

void RankUpPanel::ShowPopup(const PopupQueueItem &item) {
    const auto &divisions = mWebConnection->PlayerData->GameData->Divisions;
    const auto *division = V2DivisionManager::GetDivision(divisions, item.DivisionId);
    View.Badge->Picture = V2DivisionManager::GetDivisionSprite(World(), item.DivisionId);
    View.Name->SetText(division ? V2DivisionManager::NameOf(*division) : "");
}

void RankUpPanel::ShowSample() {
    ShowPopup({.DivisionId = 3});
}

void RankUpPanel::OnShown(bool visibleAtBackground) {
    MomentPanel::OnShown(visibleAtBackground);
    mOwner->PlaySound(SoundType::LevelUp, true);
}

} // namespace UI
} // namespace Ordova
