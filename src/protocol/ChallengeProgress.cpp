/*
 * Lists the fields of challenge records and builds the text that vouches for a won step.
 * ProvenText reads Challenge, Step and Stars, so these must be final before Proof is made from it.
 */
#include "protocol/ChallengeProgress.h"
#include "engine/storage/Record.h"
#include "foundation/EnumNames.h"

namespace OrdovaService {

void ChallengeProgress::List(Engine::RecordFields &fields) {
    using R = ChallengeProgress;
    fields.Add<&R::ChallengeItemType, &R::ChallengeStep, &R::StepScore>();
}

// Parts are joined in this order without separators: step 12 with 3 stars gives the challenge's
// name, "123", the user's id and the secret. to_string writes Stars as a digit, although it is a
// uint8_t.
std::string ChallengeCompleteRequest::ProvenText(const std::string &userId, const std::string &secret) const {
    return std::string(Ordova::NameOfMember(Challenge)) + std::to_string(Step) + std::to_string(Stars) +
           userId + secret;
}
// The user's id and the secret enter only the proven text and aren't listed.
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
