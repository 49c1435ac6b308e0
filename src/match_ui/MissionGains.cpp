#include "match_ui/MissionGains.h"
#include "backend/WebApiConnection.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "protocol/PlayerObjectiveData.h"
#include "protocol/UserData.h"
#include "views/MissionGain.h"
#include <algorithm>

namespace Ordova {
inline namespace UI {
using namespace OrdovaService;

void MissionGains::Show(WebApiConnection &connection) {
    const Engine::Ref<WebApiConnection> root = connection;
    connection.Post(
        Calls::GetObjectives, root, [root, self = Engine::Ref<MissionGains>(this)](const auto &result) {
            if (!result.Succeeded() || !self) return;
            UserData &user = *root->PlayerData->UserData;
            const auto before = std::exchange(user.UserObjectiveList, result.Data.Objectives);
            for (const PlayerObjectiveData &mission : user.UserObjectiveList) {
                const auto known = std::ranges::find(before, mission.Id, &PlayerObjectiveData::Id);
                if (!mission.IsOpen(root->PlayerData->HasPass()) || known == before.end() ||
                    known->Progress == mission.Progress)
                    continue;
                const Views::MissionGain line(self->Lines->Object());
                line.Name->SetText(
                    FormatText(Localization::Localize(mission.Description), mission.ProgressGoal));
                line.Done->Object().SetActive(mission.State == ObjectiveState::Completed);
                line.Count->SetText(FormatText("{0:n0}/{1:n0}", mission.Progress, mission.ProgressGoal));
                line.Count->Object().SetActive(mission.ProgressGoal > 1); // as at home
                self->gameObject().SetActive(true);
            }
        });
}

} // namespace UI
} // namespace Ordova
