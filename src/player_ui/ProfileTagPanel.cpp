#include "player_ui/ProfileTagPanel.h"
#include "backend/PictureUrls.h"
#include "engine/core/World.h"
#include "engine/ui/LayoutLibrary.h"
#include "foundation/PersonName.h"
#include "foundation/ui/RemotePictures.h"
#include "outside_services/SocialNetwork.h"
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
    if (ProfileTexture) ShowFace(*ProfileTexture, player);
    if (FlagTexture) ShowFlag(*FlagTexture, player);
}

static void Show(Engine::Image &image, const PictureAddress &address, const char *otherwise) {
    auto &own = image.World().Get<Engine::LayoutLibrary>().Pictures;
    if (auto *pictures = image.Object().FindAbove<RemotePictures>())
        pictures->Show(image, address, otherwise ? own.Read(otherwise) : nullptr);
}

void ProfileTagPanel::ShowFace(Engine::Image &image, const PlayerDetailData &player, const char *otherwise) {
    const auto *network = image.World().Try<SocialNetwork>();
    const std::string there =
        network && !player.FacebookId.empty() ? network->PictureOf(player.FacebookId) : "";
    Show(image, there.empty() ? PictureAddress(player.ImageUrl) : PictureAddress(there, true), otherwise);
}
Engine::PicturePtr ProfileTagPanel::FaceIn(const Engine::Image &image) {
    const auto guest = image.World().Get<Engine::LayoutLibrary>().Pictures.Read(Guest);
    return image.Picture == guest ? nullptr : image.Picture;
}
void ProfileTagPanel::ShowFlag(Engine::Image &image, const PlayerDetailData &player) {
    const bool isShown = player.IsFlagShown && !player.Location.empty();
    Show(image, isShown ? HelperManager::GetFlagUrl(player.Location) : "", "people/flag.png");
}

PlayerDetailData ProfileTagPanel::DetailOf(const UserData &player) {
    PlayerDetailData detail;
    detail.Name = player.Name;
    detail.DisplayName = player.DisplayName;
    detail.ImageUrl = player.ImageUrl;
    detail.FacebookId = player.FacebookId;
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
