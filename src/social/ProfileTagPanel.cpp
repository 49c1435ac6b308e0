#include "social/ProfileTagPanel.h"
#include "backend/HelperManager.h"
#include "backend/WebApiConnection.h"
#include "backend/contracts/PlayerDetailData.h"
#include "backend/contracts/UserData.h"
#include "foundation/PersonName.h"
#include "foundation/ui/RemotePictures.h"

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

void ProfileTagPanel::InitData(const WebApiConnection &connection, const PlayerDetailData &player) const {
    SetField(player.DisplayName.empty() ? player.Name : player.DisplayName, nullptr);
    if (LevelText) LevelText->SetText(std::to_string(player.Level));
    auto *pictures = ProfileTexture ? ProfileTexture->Object().FindAbove<RemotePictures>() : nullptr;
    if (pictures) pictures->Show(*ProfileTexture, {player.ImageUrl, true});
    if (!FlagTexture) return;
    const bool isShown = player.IsFlagShown && !player.Location.empty();
    FlagTexture->Object().SetActive(isShown);
    if (pictures && isShown)
        pictures->Show(*FlagTexture,
                       HelperManager::GetFlagUrl(connection.Config.ContentHost, player.Location));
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
void ProfileTagPanel::InitData(const WebApiConnection &connection, const UserData &player) const {
    InitData(connection, DetailOf(player));
}

} // namespace UI
} // namespace Ordova
