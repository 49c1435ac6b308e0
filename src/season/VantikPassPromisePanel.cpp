#include "season/VantikPassPromisePanel.h"
#include "backend/PictureUrls.h"
#include "backend/WebApiConnection.h"
#include "engine/core/World.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "foundation/ui/RemotePictures.h"
#include "protocol/LoginData.h"
#include "protocol/UserData.h"

namespace Ordova {
inline namespace UI {

void VantikPassPromisePanel::OnCreate() {
    HidesTopBar = true;
    View.Claim->Clicked.Add(this, &VantikPanel::OnCloseButtonClicked);
    DefaultHighlightedButton = View.Claim;
    gameObject().Add<RemotePictures>();
}

void VantikPassPromisePanel::ShowPanel() {
    VantikPanel::ShowPanel();
    mCurrentSeasonNo = mWebConnection->PlayerData->Season();
    gameObject().Find<RemotePictures>()->Show(*View.Picture, Stars()
                                                                 ? HelperManager::GetImageUrl("Star")
                                                                 : HelperManager::GetOfferUrl("VantikPass"));
    SetLocalizations();
    GetSeasonDataRequest();
}

void VantikPassPromisePanel::GetSeasonDataRequest() {
    mWebConnection->Post(OrdovaService::Calls::GetSeason, this, [this](const auto &result) {
        if (!result.Succeeded()) return;
        mCurrentSeasonNo = result.Data.SeasonIndex;
        SetLocalizations();
    });
}

int VantikPassPromisePanel::Stars() const {
    return mWebConnection->PlayerData->UserData->UserSeasonProgressData.TotalStarsGained;
}

void VantikPassPromisePanel::SetLocalizations() {
    const int stars = Stars();
    const char *key = stars ? "ID_VantikPassPromiseInfo" : "ID_VantikPassPromiseNoStars";
    View.Gift->SetText(stars ? Localization::Localize("ID_Stars")
                             : FormatText(Localization::Localize("ID_SeasonVantikPass"), mCurrentSeasonNo));
    View.PromiseInformation->SetText(
        FormatText(Localization::Localize(key), mCurrentSeasonNo - 1, mCurrentSeasonNo, stars));
    View.Claim->Object().FindBelow<Engine::Text>()->SetKey(stars ? "ID_Claim" : "ID_ContinueWithoutQuestion");
}

} // namespace UI
} // namespace Ordova
