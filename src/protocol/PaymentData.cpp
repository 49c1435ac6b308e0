#include "protocol/PaymentData.h"
#include "engine/storage/Record.h"

namespace OrdovaService {

void PaymentItemData::List(Engine::RecordFields &fields) {
    using R = PaymentItemData;
    fields.Add<&R::Id, &R::Name, &R::Description, &R::Url, &R::PriceAmount, &R::PriceType, &R::Price,
               &R::PaymentItemType, &R::Currency, &R::PurchaseType>();
}

void StoreReceipt::List(Engine::RecordFields &fields) {
    fields.Add<&StoreReceipt::Product, &StoreReceipt::TransactionId>();
}
void PurchaseItemRequest::List(Engine::RecordFields &fields) {
    using R = PurchaseItemRequest;
    fields.Add<&R::TransactionId, &R::Receipt, &R::Amount, &R::Currency>();
}

void PaymentApproveData::List(Engine::RecordFields &fields) {
    using R = PaymentApproveData;
    fields.Add<&R::GoldAmount, &R::ChipAmount, &R::Id>();
}

void V2PaymentBundleApproveData::List(Engine::RecordFields &fields) {
    fields.AddBase<PaymentApproveData>();
    fields.Add<&V2PaymentBundleApproveData::GivenItems>();
}

void V2PurchaseItemResponse::List(Engine::RecordFields &fields) {
    using R = V2PurchaseItemResponse;
    fields.Add<&R::PaymentApproveData, &R::PaymentBundleApproveData, &R::FinalChips, &R::FinalGold,
               &R::ExchangeRate, &R::TotalPaymentMadeUSD, &R::Test>();
}

void PaymentOriginRequest::List(Engine::RecordFields &fields) {
    fields.Add<&PaymentOriginRequest::ShopDefinitionId, &PaymentOriginRequest::PaymentOrigin>();
}

void PlayerSubscriptionInfoRequestModel::List(Engine::RecordFields &fields) {
    using R = PlayerSubscriptionInfoRequestModel;
    fields.Add<&R::ProductId, &R::PurchaseDate, &R::CancelDate, &R::ExpireDate, &R::RemainingTime,
               &R::IsAutoRenewing, &R::IsCancelled, &R::IsExpired, &R::IsFreeTrial, &R::IsSubscribed>();
}

} // namespace OrdovaService
