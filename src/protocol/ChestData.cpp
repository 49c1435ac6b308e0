/*
 * Lists the fields of what a chest may contain and of what an opened one gave.
 */
#include "protocol/ChestData.h"
#include "engine/storage/Record.h"

namespace OrdovaService {

// ItemDetails is a list, so one entry can hold several items under a single ViewIndex.
void ChestItemData::List(Engine::RecordFields &fields) {
    fields.Add<&ChestItemData::ItemDetails, &ChestItemData::ViewIndex>();
}

void GetChestInfoResponse::List(Engine::RecordFields &fields) {
    fields.Add<&GetChestInfoResponse::ChestItemList, &GetChestInfoResponse::AvailableForSale>();
}

void ChestRewardResponse::List(Engine::RecordFields &fields) {
    fields.AddBase<BaseTransactionResponse>();
    fields.Add<&ChestRewardResponse::ItemDetailData, &ChestRewardResponse::RemainderItem>();
}

} // namespace OrdovaService
