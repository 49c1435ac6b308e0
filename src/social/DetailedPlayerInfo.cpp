#include "social/DetailedPlayerInfo.h"
#include "backend/WebApiConnection.h"
#include "challenges/V2DivisionManager.h"
#include "foundation/Localization.h"
#include "foundation/PersonName.h"
#include "foundation/ui/RemotePictures.h"

namespace Ordova {
inline namespace UI {
using namespace OrdovaService;

void DetailedPlayerInfo::OnCreate() {
    gameObject().Add<RemotePictures>();
}
void DetailedPlayerInfo::Forget() {
    ++mAsked;
}

void DetailedPlayerInfo::InitData(const std::string &userId, const std::string &shortId) {
    mPlayerData = {};
    Show();
    Owner->WebConnection->Post(
        Calls::GetPlayerDetails, {userId, shortId}, this, [this, asked = ++mAsked](const auto &answer) {
            if (asked != mAsked) return;
            if (!answer.Succeeded()) {
                const char *why =
                    answer.Status == ResponseCode::UserNotFound ? "ID_PlayerIDNotFound" : "ID_ErrorOccurred";
                return Owner->ShowMessageBox({.Title = Localization::Localize("ID_AddFriend"),
                                              .Description = Localization::Localize(why),
                                              .Buttons = {{Localization::Localize("ID_Ok")}}});
            }
            mPlayerData = answer.Data;
            OnPlayerDetailReceived();
            Show();
        });
}

void DetailedPlayerInfo::Show() {
    View.Name->SetText(PersonName(mPlayerData.DisplayName));
    View.Level->SetText(Localization::Localize("ID_Level") + " " + std::to_string(mPlayerData.Level));
    View.Elo->SetText(Localization::Localize("ID_Elo") + " " + std::to_string(int(mPlayerData.Elo)));
    View.Division->Picture = V2DivisionManager::GetDivisionSprite(World(), mPlayerData.DivisionName);
    gameObject().Find<RemotePictures>()->Show(*View.Face, {mPlayerData.ImageUrl, true});
}

} // namespace UI
} // namespace Ordova
