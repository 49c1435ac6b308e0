/*
 * Runs the popups that sell the season pass and tickets. Each time one is shown, the derived
 * class's Fill looks up the player's current lobby offers, sets the texts and hands up to two
 * offers to the cards. A card's buy click goes through BuyOffer to Purchases, and OnBought then
 * brings the local record up to date, closes the popup and, for a pass, opens the celebration.
 */
#include "season/OffersPanel.h"
#include "backend/OwnedItems.h"
#include "backend/WebApiConnection.h"
#include "economy/PaymentHelper.h"
#include "economy/Purchases.h"
#include "engine/core/World.h"
#include "foundation/Localization.h"
#include "lobby/LobbyManager.h"
#include "protocol/LoginData.h"
#include "protocol/UserData.h"
#include "season/SeasonPanels.h"
#include "season/VantikPassOfferItem.h"
#include "season/VantikPassUpgradedPanel.h"
#include <algorithm>

namespace Ordova {
inline namespace UI {
using namespace OrdovaService;
using enum ItemOfferType;

void OffersPanel::OnCreate() {
    View.Close->Clicked.Add(this, &OffersPanel::OnCloseButtonClicked);
    DefaultHighlightedButton = View.Close;
    mLeft = VantikPassOfferItem::Make(View.Left->Object());
    mRight = VantikPassOfferItem::Make(View.Right->Object());
    for (const auto &card : {mLeft, mRight}) card->BuyClicked.Add(this, &OffersPanel::BuyOffer);
}
// Fills anew at each showing, since a purchase or a new record can have changed the offers in
// between.
void OffersPanel::ShowPanel() {
    VantikPanel::ShowPanel();
    Fill();
}

// ---- What is offered ----

const OfferData *OffersPanel::Find(ItemOfferType type) const {
    // The result points into LobbyOffers, so it must not be kept: OnBought erases from that list.
    const auto &offers = mWebConnection->PlayerData->UserData->LobbyOffers;
    const auto found = std::ranges::find(offers, type, &OfferData::OfferType);
    return found == offers.end() ? nullptr : &*found;
}

void OffersPanel::ShowCards(const OfferData *left, const OfferData *right) {
    View.Left->Object().SetActive(left);
    View.Right->Object().SetActive(right);
    // The word between the cards makes sense only when there are two to choose from.
    View.Or->Object().SetActive(left && right);
    if (left) mLeft->Init(*left, *mWebConnection);
    if (right) mRight->Init(*right, *mWebConnection);
}

void VantikPassOfferPanel::Fill() {
    View.Title->SetKey("ID_VantikPassOfferTitle");
    View.Description->SetText(SeasonLine(*mWebConnection->PlayerData));
    View.Info->SetKey("ID_VantikPassOfferDescription");
    ShowCards(Find(VantikPassOffer), Find(VantikPassWith25Ranks));
}

void TicketOfferPanel::Fill() {
    const OfferData *tickets = Find(TicketOffer);
    View.Title->SetKey(tickets ? "ID_OutOfTickets" : "ID_VantikPassOfferTitle");
    tickets ? View.Description->SetKey("ID_PurchaseTickets")
            : View.Description->SetText(SeasonLine(*mWebConnection->PlayerData));
    const bool hasPass = mWebConnection->PlayerData->HasPass();
    hasPass ? View.Info->SetText("") : View.Info->SetKey("ID_VantikPassOfferDescription");
    const OfferData *pass = hasPass ? nullptr : Find(VantikPassOffer);
    // A copy, so that the other subtitle stays out of the player's record. It is empty if he has
    // the pass or the pass isn't offered.
    std::optional<OfferData> withTickets;
    if (pass) {
        withTickets = *pass;
        withTickets->SubDescription = "ID_IncludesManyTickets";
    }
    const OfferData *second = withTickets ? &*withTickets : nullptr;
    // With tickets on offer they are on the left and the pass on the right. Without them the pass
    // moves to the left and the pass with 25 ranks takes the right. Who has the pass already sees
    // tickets at most.
    tickets ? ShowCards(tickets, second) : ShowCards(second, hasPass ? nullptr : Find(VantikPassWith25Ranks));
}

// ---- Buying ----

void OffersPanel::BuyOffer(const OfferData &offer) {
    mOwner->PlaySound(SoundType::MenuClick, true);
    mWebConnection->Post(Calls::UpdateOfferSeen, {offer.OfferId, LastOfferState::BuyClicked});
    // The click is reported even if the season's end stops the purchase here. Tickets aren't bound
    // to the season and skip the check.
    if (offer.OfferType != TicketOffer && TellOfSeasonsEnd(World().Get<LobbyManager>())) return;
    // Read before paying, since the celebration needs the rank from which the purchase started.
    // The callback holds its own copies of offer and rank because it runs after the purchase.
    const int rankBefore = mWebConnection->PlayerData->Rank();
    World().Get<Purchases>().BuyOffer(*mOwner, *this, offer, TransactionOrigin::Promotions,
                                      [this, offer, rankBefore] { OnBought(offer, rankBefore); });
}

void OffersPanel::OnBought(const OfferData &offer, int rankBefore) {
    if (offer.OfferType != TicketOffer) {
        // Both pass offers go, whichever was bought, and the player counts as a pass holder at
        // once. This must come before the celebration opens, which works out its rewards from this
        // record. The offer at hand is the callback's copy, so the erasing doesn't touch it.
        auto &user = *mWebConnection->PlayerData->UserData;
        user.UserSeasonProgressData.IsVantikPassPlayer = true;
        std::erase_if(user.LobbyOffers, [](const OfferData &other) {
            return other.OfferType == VantikPassOffer || other.OfferType == VantikPassWith25Ranks;
        });
        PaymentHelper::SendEvents(World(), offer.OfferType == VantikPassOffer ? "PURCHASE_VANTIK_PASS"
                                                                              : "PURCHASE_VANTIK_BUNDLE");
    }
    World().Get<OwnedItems>().SendGetUserItemsRequest(this,
                                                      [this] { World().Get<LobbyManager>().UpdateTopBar(); });
    Close(); // what was bought isn't offered while that answer is under way
    if (offer.OfferType != TicketOffer)
        mOwner->Open(&VantikPassUpgradedPanel::Celebrate, offer.OfferType, rankBefore);
}

} // namespace UI
} // namespace Ordova
