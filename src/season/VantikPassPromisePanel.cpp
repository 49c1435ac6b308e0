#include "season/VantikPassPromisePanel.h"
#include "backend/PictureUrls.h"
#include "backend/WebApiConnection.h"
#include "engine/core/World.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "foundation/ui/RemotePictures.h"
#include "lobby/LobbyManager.h"
#include "protocol/LoginData.h"
#include "protocol/UserData.h"

namespace Ordova {
inline namespace UI {

void VantikPassPromisePanel::OnCreate() {
    View.Claim->Clicked.Add(this, &VantikPanel::OnCloseButtonClicked);
    DefaultHighlightedButton = View.Claim;
    gameObject().Add<RemotePictures>().ShowAlways(*View.Picture, HelperManager::GetImageUrl("Star"));
}

void VantikPassPromisePanel::ShowPanel() {
    VantikPanel::ShowPanel();
    World().Get<LobbyManager>().TopBarRoot().SetActive(false);
    mCurrentSeasonNo = mWebConnection->PlayerData->Season();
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
    const int stars = mWebConnection->PlayerData->UserData->UserSeasonProgressData.TotalStarsGained;
    const char *key = stars ? "ID_VantikPassPromiseInfo" : "ID_VantikPassPromiseNoStars";
    View.PromiseInformation->SetText(
        FormatText(Localization::Localize(key), mCurrentSeasonNo - 1, mCurrentSeasonNo, stars));
    View.Claim->Object().FindBelow<Engine::Text>()->SetKey(stars ? "ID_Claim" : "ID_ContinueWithoutQuestion");
}

} // namespace UI
} // namespace Ordova
