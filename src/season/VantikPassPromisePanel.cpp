#include "season/VantikPassPromisePanel.h"
#include "backend/HelperManager.h"
#include "backend/WebApiConnection.h"
#include "backend/contracts/LoginData.h"
#include "backend/contracts/UserData.h"
#include "engine/core/World.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "foundation/ui/RemotePictures.h"
#include "lobby/LobbyManager.h"

namespace Ordova {
inline namespace UI {

void VantikPassPromisePanel::OnCreate() {
    View.Claim->Clicked.Add(this, &VantikPanel::OnCloseButtonClicked);
    DefaultHighlightedButton = View.Claim;
    gameObject().Add<RemotePictures>().Show(
        *View.Picture, HelperManager::GetImageUrl(mWebConnection->Config.ContentHost, "Star"));
}

void VantikPassPromisePanel::ShowPanel() {
    VantikPanel::ShowPanel();
    World().Get<LobbyManager>().TopBarRoot().SetActive(false);
    if (const auto &login = mWebConnection->PlayerData->LoginData)
        mCurrentSeasonNo = login->SeasonData.SeasonIndex;
    SetLocalizations();
    GetSeasonDataRequest();
}
void VantikPassPromisePanel::OnHide() {
    VantikPanel::OnHide();
    World().Get<LobbyManager>().TopBarRoot().SetActive(true);
}

void VantikPassPromisePanel::GetSeasonDataRequest() {
    mWebConnection->Post(OrdovaService::Calls::GetSeason, this, [this](const auto &result) {
        if (!result.Succeeded()) return;
        mCurrentSeasonNo = result.Data.SeasonIndex;
        SetLocalizations();
    });
}

void VantikPassPromisePanel::SetLocalizations() {
    View.PromiseInformation->SetText(
        FormatText(Localization::Localize("ID_VantikPassPromiseInfo"), mCurrentSeasonNo - 1, mCurrentSeasonNo,
                   mWebConnection->PlayerData->UserData->UserSeasonProgressData.TotalStarsGained));
}

} // namespace UI
} // namespace Ordova
