#include "protocol/PlayerDetailData.h"
#include "engine/storage/Record.h"

namespace OrdovaService {

void GetPlayerDetailsRequest::List(Engine::RecordFields &fields) {
    using R = GetPlayerDetailsRequest;
    fields.Add<&R::UserId, &R::ShortId, &R::IncludeEquippedItems>();
}

void PlayerDetailData::List(Engine::RecordFields &fields) {
    using R = PlayerDetailData;
    fields.Add<&R::UserId, &R::Name, &R::DisplayName, &R::ImageUrl, &R::FacebookId, &R::AppleId, &R::Level,
               &R::Elo, &R::DivisionName, &R::Location, &R::IsFlagShown, &R::EquippedItems>();
}

void PlayerStatisticsRequest::List(Engine::RecordFields &fields) {
    using R = PlayerStatisticsRequest;
    fields.Add<&R::UserId, &R::ShortId, &R::GameType>();
}

void PlayerStatistics::List(Engine::RecordFields &fields) {
    fields.Add<&PlayerStatistics::GameType, &PlayerStatistics::StatsData>();
}

void PlayerStatisticsResponse::List(Engine::RecordFields &fields) {
    fields.Add<&PlayerStatisticsResponse::PlayerStatistics>();
}

} // namespace OrdovaService
