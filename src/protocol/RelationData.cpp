#include "protocol/RelationData.h"
#include "engine/storage/Record.h"
#include <algorithm>

namespace OrdovaService {

void VantikRelationData::List(Engine::RecordFields &fields) {
    using R = VantikRelationData;
    fields.Add<&R::UserId, &R::UserName, &R::Surname, &R::DisplayName, &R::DivisionName,
               &R::PlayerOnlineState, &R::VantikRelationType, &R::PushNotifId, &R::FacebookId, &R::GoogleId,
               &R::AppleId, &R::Elo, &R::Level, &R::FlagShown, &R::Location, &R::ImageUrl>();
}

void VantikRelationRequest::List(Engine::RecordFields &fields) {
    using R = VantikRelationRequest;
    fields.Add<&R::RelationUserId, &R::RelationShortId, &R::RelationStatus, &R::RequestType>();
}

bool VantikRelationResponse::IsFriend(const std::string &userId) const {
    return std::ranges::any_of(VantikRelationItems, [&userId](const VantikRelationData &relation) {
        return relation.UserId == userId && relation.VantikRelationType == Ordova::VantikRelationType::Friend;
    });
}
void VantikRelationResponse::List(Engine::RecordFields &fields) {
    fields.Add<&VantikRelationResponse::VantikRelationItems>();
}

void UpdateProviderVantikRelationRequest::List(Engine::RecordFields &fields) {
    fields.Add<&UpdateProviderVantikRelationRequest::UserIds>();
}

void FriendsRankingData::List(Engine::RecordFields &fields) {
    fields.Add<&FriendsRankingData::RankingPlayers>();
}

void FriendStateUpdateData::List(Engine::RecordFields &fields) {
    fields.Add<&FriendStateUpdateData::UserId, &FriendStateUpdateData::CurrentState>();
}

} // namespace OrdovaService
