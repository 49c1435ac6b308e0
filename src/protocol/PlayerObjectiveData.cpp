#include "protocol/PlayerObjectiveData.h"
#include "engine/storage/Record.h"

namespace OrdovaService {

void PlayerObjectiveData::List(Engine::RecordFields &fields) {
    using R = PlayerObjectiveData;
    fields.Add<&R::Id, &R::Type, &R::Progress, &R::ProgressGoal, &R::State, &R::ExpireDate, &R::Description,
               &R::RewardValue, &R::VantikPassObjectiveType, &R::ImageName, &R::Difficulty>();
}

void GetPlayerObjectivesResponse::List(Engine::RecordFields &fields) {
    fields.Add<&GetPlayerObjectivesResponse::Objectives>();
}

void ClaimObjectiveRewardRequest::List(Engine::RecordFields &fields) {
    fields.Add<&ClaimObjectiveRewardRequest::UserObjectiveId>();
}

void ProgressInGameObjectiveRequest::List(Engine::RecordFields &fields) {
    fields.Add<&ProgressInGameObjectiveRequest::GameType, &ProgressInGameObjectiveRequest::ObjectiveType>();
}

} // namespace OrdovaService
