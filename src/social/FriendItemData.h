#pragma once
#include "protocol/PlayerDetailData.h"
#include "protocol/RelationData.h"

namespace Ordova {

enum class FriendType { FriendRequest = 0, OfflineFriend = 1, OnlineFriend = 2, BusyFriend = 3 };

// A friend, as the screens show him.
struct FriendItemData {
    std::string PlayerId, PlayerName, DisplayName;
    std::string DivisionName, Location, ImageUrl, FacebookId;
    bool IsFlagShown = false;
    int Level = 0;
    Ordova::FriendType FriendType = Ordova::FriendType::OfflineFriend;

    explicit FriendItemData(const OrdovaService::VantikRelationData &relation);
    OrdovaService::PlayerDetailData Detail() const; // as much as is known of him
};

FriendType GetFriendType(PlayerOnlineState state);

} // namespace Ordova
