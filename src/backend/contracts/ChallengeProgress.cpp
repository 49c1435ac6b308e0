#include "backend/contracts/ChallengeProgress.h"
#include "engine/storage/Record.h"

namespace OrdovaService {

void ChallengeProgress::List(Engine::RecordFields &fields) {
    using R = ChallengeProgress;
    fields.Add<&R::ChallengeItemType, &R::ChallengeStep, &R::StepScore>();
}

void ChallengeCompleteRequest::List(Engine::RecordFields &fields) {
    fields.AddAs<&ChallengeCompleteRequest::Challenge>("A");
    fields.AddAs<&ChallengeCompleteRequest::Step>("C");
    fields.AddAs<&ChallengeCompleteRequest::Proof>("D");
    fields.AddAs<&ChallengeCompleteRequest::Stars>("E");
}

void ChallengeCompleteResponse::List(Engine::RecordFields &fields) {
    using R = ChallengeCompleteResponse;
    fields.Add<&R::ItemDetailData, &R::CurrentXp, &R::PreviousXp>();
}

void ChallengeRewardData::List(Engine::RecordFields &fields) {
    fields.Add<&ChallengeRewardData::RequiredStarCount, &ChallengeRewardData::ItemDetailData>();
}

void ChallengeRewardResponse::List(Engine::RecordFields &fields) {
    fields.Add<&ChallengeRewardResponse::UserStarCount, &ChallengeRewardResponse::ChallengeRewardData>();
}

} // namespace OrdovaService
