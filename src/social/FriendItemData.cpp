#include "social/FriendItemData.h"

namespace Ordova {

FriendType GetFriendType(PlayerOnlineState state) {
    if (state == PlayerOnlineState::Offline) return FriendType::OfflineFriend;
    return state == PlayerOnlineState::Available ? FriendType::OnlineFriend : FriendType::BusyFriend;
}

FriendItemData::FriendItemData(const OrdovaService::VantikRelationData &relation)
    : PlayerId(relation.UserId), PlayerName(relation.UserName), DisplayName(relation.DisplayName),
      DivisionName(relation.DivisionName), Location(relation.Location), ImageUrl(relation.ImageUrl),
      FacebookId(relation.FacebookId), IsFlagShown(relation.FlagShown), Level(relation.Level),
      FriendType(relation.VantikRelationType == VantikRelationType::RequestFriend
                     ? Ordova::FriendType::FriendRequest
                     : GetFriendType(relation.PlayerOnlineState)) {}

OrdovaService::PlayerDetailData FriendItemData::Detail() const {
    OrdovaService::PlayerDetailData detail;
    detail.UserId = PlayerId;
    detail.Name = PlayerName;
    detail.DisplayName = DisplayName;
    detail.DivisionName = DivisionName;
    detail.Location = Location;
    detail.ImageUrl = ImageUrl;
    detail.FacebookId = FacebookId;
    detail.IsFlagShown = IsFlagShown;
    detail.Level = Level;
    return detail;
}

} // namespace Ordova
