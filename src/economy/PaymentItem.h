#pragma once
#include "foundation/VantikBehaviour.h"
#include "protocol/OfferData.h"
#include "views/Package.h"

namespace Ordova {
inline namespace UI {

// A card of the money shop: an amount of gold or chips, with its price. In the lobby and in a match.
class PaymentItem : public VantikBehaviour {
public:
    Views::Package View;

    static PaymentItem &Make(Engine::Widget &row);
    // Lights the best value, or the smallest package that is enough for what is missing.
    static void LightOne(const std::vector<Engine::Ref<PaymentItem>> &cards, int64_t missing);
    // Size: 1 for the smallest package of its shop.
    void UpdateData(const OrdovaService::PaymentItemData &package, int size);
    void UpdateData(const OrdovaService::OfferData &offer, int size); // of chips

private:
    void Show(PriceType currency, int amount, const std::string &name, int size);
    int mAmount = 0;
};

} // namespace UI
} // namespace Ordova
