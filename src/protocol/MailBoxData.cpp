#include "protocol/MailBoxData.h"
#include "engine/storage/Record.h"

namespace OrdovaService {

void UserMailBoxItemData::List(Engine::RecordFields &fields) {
    using R = UserMailBoxItemData;
    fields
        .Add<&R::Id, &R::DescriptionParameter, &R::ItemType, &R::RewardData, &R::CreatedDate, &R::ExpireDate,
             &R::ItemRead, &R::RewardType, &R::RewardAmount, &R::RewardShopDefinitionId, &R::ItemImageUrl,
             &R::RequesterFacebookId, &R::RequesterUserId, &R::NotificationMailBoxItemType>();
}

void GetUserMailBoxItemsResponse::List(Engine::RecordFields &fields) {
    fields.Add<&GetUserMailBoxItemsResponse::MailBoxItemDataList>();
}

void DeleteMailBoxItemRequest::List(Engine::RecordFields &fields) {
    fields.Add<&DeleteMailBoxItemRequest::MailBoxItemIdList>();
}

void CollectMailBoxRewardRequest::List(Engine::RecordFields &fields) {
    fields.Add<&CollectMailBoxRewardRequest::MailBoxItemId>();
}

} // namespace OrdovaService
