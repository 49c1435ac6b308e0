#include "season/ReplaceMissionPanel.h"
#include "backend/PictureUrls.h"
#include "backend/WebApiConnection.h"
#include "engine/core/World.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "foundation/Logger.h"
#include "foundation/ui/RemotePictures.h"
#include "lobby/LobbyManager.h"
#include "protocol/PlayerObjectiveData.h"
#include "protocol/UserData.h"
#include <algorithm>

namespace Ordova {
inline namespace UI {
using namespace OrdovaService;

void ReplaceMissionPanel::OnCreate() {
    gameObject().Add<RemotePictures>();
    View.Decline->Clicked.Add(this, &VantikPanel::OnCloseButtonClicked);
    View.Confirm->Clicked.Add(this, &ReplaceMissionPanel::GetReplaceMissionRequest);
    DefaultHighlightedButton = View.Confirm;
}

void ReplaceMissionPanel::GetReplaceMissionId(const std::string &id) {
    mReplaceMissionId = id;
    const auto &missions = mWebConnection->PlayerData->UserData->UserObjectiveList;
    const auto mission = std::ranges::find(missions, id, &PlayerObjectiveData::Id);
    if (mission == missions.end()) return;
    View.Mission->SetText(FormatText(Localization::Localize(mission->Description), mission->ProgressGoal));
    gameObject().Find<RemotePictures>()->Show(*View.Picture,
                                              HelperManager::GetMissionUrl(mission->ImageName));
}

void ReplaceMissionPanel::GetReplaceMissionRequest() {
    mOwner->PlaySound(SoundType::ButtonClick, true);
    mOwner->EnableBlocker(*this);
    mWebConnection->Post(Calls::ReplaceObjective, mReplaceMissionId, this, [this](const auto &result) {
        mOwner->DisableBlocker(*this);
        if (result.Succeeded()) {
            UserData &user = *mWebConnection->PlayerData->UserData;
            user.UserSeasonProgressData.IsObjectiveReplacedThisDay = true;
            if (!result.Data.Objectives.empty()) // else the home screen asks for them
                user.UserObjectiveList = result.Data.Objectives;
        } else
            Logger::Log("GetReplaceMissionResponse:: status  = " + std::to_string(int(result.Status)));
        Close();
        if (!result.Succeeded()) mOwner->ShowErrorMessageBox();
    });
}

void ReplaceMissionPanel::ShowSample() {
    const auto &missions = mWebConnection->PlayerData->UserData->UserObjectiveList;
    if (!missions.empty()) GetReplaceMissionId(missions.front().Id);
}

} // namespace UI
} // namespace Ordova
