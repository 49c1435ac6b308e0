#pragma once
#include "foundation/ui/PopupPanel.h"
#include "protocol/OfferData.h"
#include "protocol/ShopData.h"
#include "views/Offers.h"

namespace Ordova {
inline namespace UI {
class VantikPassOfferItem;

// Base of the popups that sell the season pass and tickets: one or two cards, and what follows a purchase.
class OffersPanel : public PopupPanel<Views::Offers> {
public:
    void OnCreate() override;
    void ShowPanel() override;

protected:
    virtual void Fill() = 0; // texts and cards, as things stand now
    void ShowCards(const OrdovaService::OfferData *left,
                   const OrdovaService::OfferData *right);                         // nullptr: none
    const OrdovaService::OfferData *Find(OrdovaService::ItemOfferType type) const; // nullptr: not offered

private:
    void BuyOffer(const OrdovaService::OfferData &offer);
    void OnBought(const OrdovaService::OfferData &offer, int rankBefore);
    Engine::Ref<VantikPassOfferItem> mLeft, mRight;
};

class VantikPassOfferPanel : public OffersPanel {
protected:
    void Fill() override;
};

// For who has no tickets left.
class TicketOfferPanel : public OffersPanel {
protected:
    void Fill() override;
};

} // namespace UI
} // namespace Ordova
