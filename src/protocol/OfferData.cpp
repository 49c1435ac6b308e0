#include "protocol/OfferData.h"
#include "engine/storage/Record.h"

namespace OrdovaService {

void OfferData::List(Engine::RecordFields &fields) {
    using R = OfferData;
    fields
        .Add<&R::Description, &R::SubDescription, &R::PriceType, &R::Price, &R::PaymentItemData, &R::OfferId,
             &R::LastOfferState, &R::EndTime, &R::ImageName, &R::DiscountRate, &R::OfferRewards,
             &R::OfferType, &R::Priority, &R::DisplayType, &R::PayingUserOffer, &R::Name>();
}

void UpdateOfferSeenDataRequest::List(Engine::RecordFields &fields) {
    fields.Add<&UpdateOfferSeenDataRequest::OfferId, &UpdateOfferSeenDataRequest::LastOfferState>();
}

} // namespace OrdovaService
