#include "social/NewsPanel.h"
#include "backend/WebApiConnection.h"
#include "engine/core/World.h"
#include "engine/storage/PreferenceStore.h"
#include "foundation/EnumNames.h"
#include "foundation/PlayerPrefConstants.h"
#include "foundation/SettingsManager.h"
#include "foundation/ui/RemotePictures.h"

namespace Ordova {
inline namespace UI {

constexpr const char *Edition = "v137"; // the name of its picture

bool NewsPanel::HasUnseenNews(const Engine::World &world) {
    return !world.Get<Engine::PreferenceStore>().Bool(PlayerPrefConstants::NewsKey());
}

void NewsPanel::OnCreate() {
    HidesTopBar = true;
    gameObject().Add<RemotePictures>();
    DefaultHighlightedButton = View.Continue;
    View.Continue->Clicked.Add(this, &NewsPanel::OnCloseButtonClicked);
}

void NewsPanel::ShowPanel() {
    PopupPanel::ShowPanel();
    auto &store = World().Get<Engine::PreferenceStore>();
    store.SetBool(PlayerPrefConstants::NewsKey(), true);
    store.Save();
    const auto language = mWebConnection->SettingsManager->Language().value_or(LanguageSetting::English);
    gameObject().Find<RemotePictures>()->Show(
        *View.Picture, "images/popupnews/" + std::string(NameOfMember(language)) + "/" + Edition + ".jpg");
}

} // namespace UI
} // namespace Ordova
