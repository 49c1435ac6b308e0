#pragma once
#include "foundation/VantikBehaviour.h"
#include "protocol/OfferData.h"
#include "views/OfferCard.h"

namespace Ordova {
class WebApiConnection;
inline namespace UI {

// A card that sells the season pass or tickets.
class VantikPassOfferItem : public VantikBehaviour {
public:
    Views::OfferCard View;
    Engine::Event<const OrdovaService::OfferData &> BuyClicked;

    static VantikPassOfferItem &Make(Engine::SceneObject &place);
    void Init(const OrdovaService::OfferData &data, WebApiConnection &connection); // it counts as seen
    // What it cost before the discount, in percent, was taken off; none without one.
    static std::optional<int> NormalPrice(int price, int discountRate);

private:
    OrdovaService::OfferData mOfferData;
};

} // namespace UI
} // namespace Ordova
