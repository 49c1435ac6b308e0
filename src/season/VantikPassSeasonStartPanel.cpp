/*
 * Announces a new season and, once hidden, leads on to the panel that explains it. SetShowOption
 * decides beforehand whether the player gets a skip button or a timer closes the panel. The timer
 * starts in OnShown and stops when visibility is lost, so it can't close the panel while it is out
 * of sight.
 */
#include "season/VantikPassSeasonStartPanel.h"
#include "backend/PictureUrls.h"
#include "backend/WebApiConnection.h"
#include "engine/core/World.h"
#include "foundation/Localization.h"
#include "foundation/ui/RemotePictures.h"
#include "foundation/ui/UIAnimation.h"
#include "protocol/LoginData.h"

namespace Ordova {
inline namespace UI {

// Names the timer, so that OnVisibilityChanged can stop what OnShown started.
static constexpr char Closing[] = "closing";

void VantikPassSeasonStartPanel::SetShowOption(bool isNewUser) {
    mIsNewUser = isNewUser;
    View.Welcome->Object().SetActive(isNewUser);
    View.Skip->Object().SetActive(isNewUser);
}

void VantikPassSeasonStartPanel::OnCreate() {
    HidesTopBar = true;
    View.Skip->Clicked.Add(this, &VantikPanel::OnCloseButtonClicked);
    DefaultHighlightedButton = View.Skip;
    UIAnimation::TurnSlowly(View.Rays->Object());
    auto &pictures = gameObject().Add<RemotePictures>();
    pictures.ShowAlways(*View.PassPicture, HelperManager::GetOfferUrl("VantikPass"));
    pictures.ShowAlways(*View.PictureEarn, HelperManager::GetImageUrl("Star"));
    pictures.ShowAlways(*View.PictureTake, HelperManager::GetImageUrl("GoldenChest"));
}

void VantikPassSeasonStartPanel::SetLocalizations() {
    View.Season->SetText(Localization::Localize("ID_Season") + " " +
                         std::to_string(mWebConnection->PlayerData->Season()));
}

void VantikPassSeasonStartPanel::ShowPanel() {
    VantikPanel::ShowPanel();
    // The season number may have changed since the last showing, so the text is made again.
    SetLocalizations();
}
void VantikPassSeasonStartPanel::OnShown(bool visibleAtBackground) {
    VantikPanel::OnShown(visibleAtBackground);
    constexpr double seconds = 3;
    // Each OnShown starts the full three seconds; time that ran before an interruption doesn't
    // count.
    if (!mIsNewUser) After(seconds, [this] { Close(); }, Closing);
}
void VantikPassSeasonStartPanel::OnVisibilityChanged(bool visibility) {
    VantikPanel::OnVisibilityChanged(visibility);
    if (!visibility) Stop(Closing);
}
void VantikPassSeasonStartPanel::OnHide() {
    VantikPanel::OnHide();
    // Placed here, it follows both the skip button and the timer.
    mOwner->GoToPanel(Ordova::PanelType::VantikPassAboutPanel);
}

} // namespace UI
} // namespace Ordova
