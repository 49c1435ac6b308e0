#include "protocol/TournamentData.h"
#include "engine/storage/Record.h"

namespace OrdovaService {

void UserTournamentProgressData::SetNewProgress(const UserTournamentProgressData &other) {
    CurrentTierIndex = other.CurrentTierIndex;
    CurrentRoundIndex = other.CurrentRoundIndex;
    SkippedRounds = other.SkippedRounds;
    MaxAchievedTierIndex = other.MaxAchievedTierIndex;
}

void UserTournamentProgressData::RemoveProgress() {
    CurrentTierIndex.reset();
    CurrentRoundIndex.reset();
    SkippedRounds.clear();
}

void TournamentRoundData::List(Engine::RecordFields &fields) {
    using R = TournamentRoundData;
    fields.Add<&R::RoundIndex, &R::RoundRewardPriceType, &R::RoundReward, &R::SkipPriceType, &R::SkipAmount,
               &R::ContinuePriceType, &R::ContinueAmount, &R::ShopDefinitionIdReward>();
}

void TournamentTierData::List(Engine::RecordFields &fields) {
    using R = TournamentTierData;
    fields.Add<&R::GameType, &R::Publisher, &R::EntryPriceType, &R::TierIndex, &R::EntryGoldFee,
               &R::EntryChipFee, &R::IsEnabled, &R::ViewIndex, &R::LevelRequirement, &R::Rounds>();
}

void UserTournamentProgressData::List(Engine::RecordFields &fields) {
    using R = UserTournamentProgressData;
    fields.Add<&R::GameType, &R::CurrentTierIndex, &R::CurrentRoundIndex, &R::SkippedRounds,
               &R::MaxAchievedTierIndex>();
}

void TournamentEntryRequest::List(Engine::RecordFields &fields) {
    fields.Add<&TournamentEntryRequest::GameType, &TournamentEntryRequest::TierIndex>();
}

void TournamentEntryResponse::List(Engine::RecordFields &fields) {
    using R = TournamentEntryResponse;
    fields.Add<&R::SpentChips, &R::SpentGolds, &R::UserProgress>();
}

void SkipRoundRequest::List(Engine::RecordFields &fields) {
    fields.Add<&SkipRoundRequest::GameType>();
}

void SkipRoundResponse::List(Engine::RecordFields &fields) {
    using R = SkipRoundResponse;
    fields.Add<&R::FinalChips, &R::FinalGolds, &R::UserProgress>();
}

void QuitTierRequest::List(Engine::RecordFields &fields) {
    fields.Add<&QuitTierRequest::GameType>();
}

void QuitTierResponse::List(Engine::RecordFields &fields) {
    fields.Add<&QuitTierResponse::UserProgress>();
}

} // namespace OrdovaService
