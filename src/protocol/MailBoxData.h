#pragma once
#include "protocol/RewardData.h"
#include "protocol/TransactionData.h"
#include <vector>

namespace OrdovaService {

enum class MailBoxItemType : uint8_t { Notification = 0, FriendRequest = 1, Reward = 2 };
enum class NotificationMailBoxItemType : uint8_t {
    FriendRequestAccepted = 0,
    LevelUp = 1,
    DivisionUp = 2,
    DivisionDown = 3,
    TrophyGained = 4,
    TournamentInfo = 5
};

struct UserMailBoxItemData { // also pushed when it arrives
    std::string Id;
    // What its text is about: a division's number, a trophy's name, a text key (TournamentInfo), or what is
    // put into the text.
    std::string DescriptionParameter;
    MailBoxItemType ItemType = MailBoxItemType::Notification;
    std::optional<ItemDetailData> RewardData;
    std::optional<DateTime> CreatedDate; // the newest is shown first
    std::optional<DateTime> ExpireDate;
    bool ItemRead = false;
    std::optional<Ordova::PriceType> RewardType;
    double RewardAmount = 0;
    std::optional<Guid> RewardShopDefinitionId;
    std::string ItemImageUrl; // images/shop/main/<ItemImageUrl>.png on the content host
    std::optional<int64_t> RequesterFacebookId;
    std::string RequesterUserId; // who wants to be a friend
    std::optional<OrdovaService::NotificationMailBoxItemType> NotificationMailBoxItemType;

    static void List(Engine::RecordFields &fields);
};
struct GetUserMailBoxItemsResponse {
    std::vector<UserMailBoxItemData> MailBoxItemDataList;

    static void List(Engine::RecordFields &fields);
};

struct DeleteMailBoxItemRequest {
    std::vector<std::string> MailBoxItemIdList;

    static void List(Engine::RecordFields &fields);
};

struct CollectMailBoxRewardRequest {
    std::string MailBoxItemId;

    static void List(Engine::RecordFields &fields);
};
struct CollectMailBoxRewardResponse : StarTransactionResponse {};

} // namespace OrdovaService
