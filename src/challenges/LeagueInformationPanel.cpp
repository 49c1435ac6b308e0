#include "challenges/LeagueInformationPanel.h"
#include "backend/WebApiConnection.h"
#include "foundation/FormatText.h"
#include "player_ui/V2DivisionManager.h"
#include "protocol/GameData.h"
#include "views/Division.h"

namespace Ordova {
inline namespace UI {

void LeagueInformationPanel::OnCreate() {
    DefaultHighlightedButton = View.Close;
    View.Close->Clicked.Add(this, &LeagueInformationPanel::OnCloseButtonClicked);
}

void LeagueInformationPanel::ShowPanel() {
    for (const auto &row : View.Divisions->Object().Children()) row->Destroy(); // of another language, maybe
    for (const OrdovaService::DivisionData &division : mWebConnection->PlayerData->GameData->Divisions) {
        const Views::Division shown(View.Divisions->Object());
        shown.Badge->Picture = V2DivisionManager::GetDivisionSprite(World(), division.DivisionId);
        shown.Name->SetText(V2DivisionManager::NameOf(division));
        shown.Elo->SetText(FormatText("{0:n0}", division.MinElo));
    }
    PopupPanel::ShowPanel();
}

} // namespace UI
} // namespace Ordova
