#pragma once
#include "protocol/RewardData.h"
#include "protocol/TransactionData.h"
#include <vector>

namespace OrdovaService {

struct ChestItemData { // what a chest may contain
    std::vector<ItemDetailData> ItemDetails;
    int ViewIndex = 0; // shown in this order

    static void List(Engine::RecordFields &fields);
};
struct GetChestInfoResponse {
    std::vector<ChestItemData> ChestItemList;
    bool AvailableForSale = false;

    static void List(Engine::RecordFields &fields);
};

struct ChestRewardResponse : StarTransactionResponse {
    std::vector<OrdovaService::ItemDetailData> ItemDetailData; // what it contained
    int RemainderItem = 0;                                     // chests of this kind that are left

    static void List(Engine::RecordFields &fields);
};

} // namespace OrdovaService
