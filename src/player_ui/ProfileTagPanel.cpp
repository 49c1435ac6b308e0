#include "player_ui/ProfileTagPanel.h"
#include "backend/PictureUrls.h"
#include "engine/core/World.h"
#include "engine/ui/LayoutLibrary.h"
#include "foundation/PersonName.h"
#include "foundation/ui/RemotePictures.h"
#include "protocol/PlayerDetailData.h"
#include "protocol/UserData.h"

namespace Ordova {
inline namespace UI {
using namespace OrdovaService;

void ProfileTagPanel::SetField(const std::string &name, Engine::PicturePtr picture) const {
    const std::string shown = PersonName(name);
    if (NameText) NameText->SetText(shown);
    if (!ProfileTexture) return;
    ProfileTexture->SetName(shown);
    ProfileTexture->Picture = std::move(picture);
}

void ProfileTagPanel::InitData(const PlayerDetailData &player) const {
    SetField(player.DisplayName.empty() ? player.Name : player.DisplayName, nullptr);
    if (LevelText) LevelText->SetText(std::to_string(player.Level));
    const auto show = [](Engine::Image &image, const PictureAddress &address) {
        if (auto *pictures = image.Object().FindAbove<RemotePictures>()) pictures->Show(image, address);
    };
    if (ProfileTexture) show(*ProfileTexture, {player.ImageUrl, true});
    if (!FlagTexture) return;
    const bool isShown = player.IsFlagShown && !player.Location.empty();
    FlagTexture->Object().SetActive(isShown);
    if (isShown) show(*FlagTexture, HelperManager::GetFlagUrl(player.Location));
}

void ProfileTagPanel::ShowFace(Engine::Image &image, const std::string &imageUrl) {
    image.Object().FindAbove<RemotePictures>()->Show(
        image, PictureAddress(imageUrl, true),
        image.World().Get<Engine::LayoutLibrary>().Pictures.Read("people/guest.png"));
}

PlayerDetailData ProfileTagPanel::DetailOf(const UserData &player) {
    PlayerDetailData detail;
    detail.Name = player.Name;
    detail.DisplayName = player.DisplayName;
    detail.ImageUrl = player.ImageUrl;
    detail.Level = player.GetLevel();
    detail.Location = player.Location;
    detail.IsFlagShown = player.FlagShown;
    return detail;
}
void ProfileTagPanel::InitData(const UserData &player) const {
    InitData(DetailOf(player));
}

} // namespace UI
} // namespace Ordova
