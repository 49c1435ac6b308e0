#include "lobby/RateUsPanel.h"
#include "backend/VantikUrlManager.h"
#include "backend/WebApiConnection.h"
#include "engine/core/World.h"
#include "engine/storage/PreferenceStore.h"
#include "foundation/PlayerPrefConstants.h"

namespace Ordova {
inline namespace UI {
using PlayerPrefConstants::PREFS_KEY_RATEUS_POPUP_LASTDATE;
using std::chrono::days;

bool RateUsPanel::IsTime(const Engine::PreferenceStore &store, Engine::DateTime now) {
    constexpr days pause(4);
    const auto asked = Engine::ReadDateTime(store.Text(PREFS_KEY_RATEUS_POPUP_LASTDATE));
    return !asked || floor<days>(now) - floor<days>(*asked) >= pause;
}

void RateUsPanel::OnCreate() {
    DefaultHighlightedButton = View.Rate;
    View.Rate->Clicked.Add(this, &RateUsPanel::OnRateButtonClicked);
    View.Later->Clicked.Add(this, &RateUsPanel::OnBackButtonClicked);
}

void RateUsPanel::OnRateButtonClicked() {
    World().Get<VantikUrlManager>().OpenStorePage();
    mWebConnection->Post(OrdovaService::Calls::UserIsRated, "");
    VantikPanel::OnCloseButtonClicked();
}
void RateUsPanel::OnBackButtonClicked() {
    auto &store = World().Get<Engine::PreferenceStore>();
    const auto today = floor<days>(std::chrono::system_clock::now());
    store.SetText(PREFS_KEY_RATEUS_POPUP_LASTDATE, Engine::WriteDateTime(today));
    store.Save();
    VantikPanel::OnCloseButtonClicked();
}

} // namespace UI
} // namespace Ordova
