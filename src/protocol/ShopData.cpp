#include "protocol/ShopData.h"
#include "engine/storage/Record.h"

namespace OrdovaService {

void PurchasableItemData::List(Engine::RecordFields &fields) {
    using R = PurchasableItemData;
    fields.Add<&R::ItemData, &R::ItemType, &R::ChipPrice, &R::GoldPrice, &R::IsNewOnShop, &R::Owned,
               &R::ExpirationDate, &R::IsAutoRecharge, &R::CurrentAmount, &R::IsRecharge>();
}

void GetUserItemDataRequest::List(Engine::RecordFields &fields) {
    fields.Add<&GetUserItemDataRequest::ItemClassTypeList>();
}

void GetUserItemDataResponse::List(Engine::RecordFields &fields) {
    fields.Add<&GetUserItemDataResponse::UserItems>();
}

void BuyItemRequest::List(Engine::RecordFields &fields) {
    using R = BuyItemRequest;
    fields.Add<&R::ItemId, &R::ItemTypeData, &R::PriceType, &R::TransactionOrigin>();
}

void BuyItemResponse::List(Engine::RecordFields &fields) {
    fields.AddBase<BaseTransactionResponse>();
    using R = BuyItemResponse;
    fields.Add<&R::BuyData, &R::ItemId, &R::PriceType, &R::Price, &R::TransactionId>();
}

void BuyOfferRequest::List(Engine::RecordFields &fields) {
    fields.Add<&BuyOfferRequest::OfferId, &BuyOfferRequest::TransactionOrigin>();
}

void BuyOfferResponse::List(Engine::RecordFields &fields) {
    fields.AddBase<BaseTransactionResponse>();
    fields.Add<&BuyOfferResponse::Name, &BuyOfferResponse::Description>();
}

void BuyRankRequest::List(Engine::RecordFields &fields) {
    fields.Add<&BuyRankRequest::Amount>();
}

void EnergyRefillRequirementsResponse::List(Engine::RecordFields &fields) {
    fields.Add<&EnergyRefillRequirementsResponse::RefillCost>();
}

void BuyEnergyResponse::List(Engine::RecordFields &fields) {
    fields.AddBase<BaseTransactionResponse>();
    fields.Add<&BuyEnergyResponse::FinalEnergyCount>();
}

void EquipItemRequest::List(Engine::RecordFields &fields) {
    fields.Add<&EquipItemRequest::ItemData, &EquipItemRequest::Equip>();
}

void EquipItemResponse::List(Engine::RecordFields &fields) {
    fields.Add<&EquipItemResponse::ItemData, &EquipItemResponse::IsEquipped>();
}

} // namespace OrdovaService
