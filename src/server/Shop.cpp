/*
 * Sells things, energy and offers to the player of a visit. A purchase looks up what is wanted,
 * throws Refused if it can't be had, takes the price with Pay, delivers, and answers with the
 * balances that are left. OfferStates remembers for each player how far he has come with an offer,
 * and FillOffers writes that into the offers of his user data. OpenShop connects all this with the
 * calls.
 */
#include "protocol/OfferData.h"
#include "server/Goods.h"
#include "server/Season.h"
#include "server/Secrets.h"
#include "server/Subjects.h"
#include "server/World.h"
#include <algorithm>

// What is sold for chips and gold. A purchase is one visit: paid and delivered, or neither.
namespace OrdovaServer {
using namespace OrdovaService;
using Ordova::PriceType;

// Assigns only the base part of the answer, so the fields of the derived type stay as they are.
// Call it after paying and giving, or the game is told old balances.
template <class Answer>
static Answer WithBalances(Answer answer, const Account &account) {
    static_cast<BaseTransactionResponse &>(answer) = account.Balances();
    return answer;
}

// ---- Things and energy ----

static BuyItemResponse BuyItem(Visit &visit, const BuyItemRequest &request) {
    const Ware *ware = visit.TheWorld().Catalogue.FindWare(request.ItemId);
    if (!ware) throw Refused{ResponseCode::ItemNotFound};
    Account &player = visit.Player();
    const UserItemData *owned = FindOwned(player, ware->Item);
    const PurchasableItemData entry = SaleEntry(*ware, owned);
    // A recharge is of use while he has less than the item's full value: 2 of 3 can be recharged,
    // 3 of 3 can't. IsRecharge has to imply that he owns the thing, since owned is read here.
    const bool isOfUse = entry.IsRecharge ? owned->Amount < entry.ItemType.ItemValue
                                          : IsOfUse(player, {.ItemData = ware->Item});
    BuyItemResponse answer;
    answer.ItemId = request.ItemId;
    answer.PriceType = request.PriceType;
    answer.Price = request.PriceType == PriceType::Gold ? entry.GoldPrice : entry.ChipPrice;
    // A price below 1 means that the thing isn't sold for this currency. Without this check a game
    // could name the currency whose price is 0 and get it for nothing.
    if (answer.Price < 1 || !isOfUse) throw Refused{ResponseCode::NotAllowed};
    player.Pay(request.PriceType, answer.Price);
    answer.BuyData = {Give(visit, player, ware->Item)};
    answer.TransactionId = RandomGuid();
    return WithBalances(answer, player);
}

static BuyEnergyResponse BuyEnergy(Visit &visit, const Nothing &) {
    Account &player = visit.Player();
    // The price is the same however much is missing, so a full player is refused instead of paying
    // for nothing. Whoever has more than the capacity is refused too, as the refill would lower
    // his count.
    if (player.User.EnergyCount >= player.EnergyCapacity()) throw Refused{ResponseCode::NotAllowed};
    player.Pay(PriceType::Gold, visit.TheWorld().Catalogue.ShopRules.EnergyRefill);
    player.User.EnergyCount = player.EnergyCapacity();
    return WithBalances(BuyEnergyResponse{{}, player.User.EnergyCount}, player);
}
static EnergyRefillRequirementsResponse GetEnergyPrice(Visit &visit, const Nothing &) {
    // The same field that BuyEnergy charges, so the price shown is the price paid.
    return {visit.TheWorld().Catalogue.ShopRules.EnergyRefill};
}

// ---- Offers ----

namespace {
struct OfferStates {
    static constexpr const char *Kind = "OfferStates"; // owner: the player
    std::map<std::string, int> States;                 // LastOfferState, by the offer's id
    static void List(Engine::RecordFields &fields) { fields.Add<&OfferStates::States>(); }
};
} // namespace

// Both kinds open the pass, so owning it rules out either.
static bool IsPass(const OfferData &offer) {
    return offer.OfferType == ItemOfferType::VantikPassOffer ||
           offer.OfferType == ItemOfferType::VantikPassWith25Ranks;
}

static BuyOfferResponse BuyOffer(Visit &visit, const BuyOfferRequest &request) {
    constexpr int ranks = 25; // of the dearer one
    const OfferData *offer = visit.TheWorld().Catalogue.FindOffer(request.OfferId);
    if (!offer) throw Refused{ResponseCode::OfferIsNotFound};
    Account &player = visit.Player();
    // Checked before Pay, so that nobody is charged for a pass that he has.
    if (IsPass(*offer) && player.User.UserSeasonProgressData.IsVantikPassPlayer)
        throw Refused{ResponseCode::OfferAlreadyBought};
    // An offer without a currency is sold for chips, and one without a price costs 0.
    player.Pay(offer->PriceType.value_or(PriceType::Chip), offer->Price.value_or(0));
    for (const ItemDetailData &reward : offer->OfferRewards) Give(visit, player, reward);
    // The pass is opened first, so the 25 ranks reach a player who has it already. AddBoughtRanks
    // can still refuse, and then the visit as a whole must fail, payment included.
    if (IsPass(*offer)) OpenPass(visit, player);
    if (offer->OfferType == ItemOfferType::VantikPassWith25Ranks) AddBoughtRanks(visit, player, ranks);
    visit.Mine<OfferStates>().States[offer->OfferId] = int(LastOfferState::Bought);
    return WithBalances(BuyOfferResponse{{}, offer->Name, offer->Description}, player);
}

static bool UpdateOfferSeen(Visit &visit, const UpdateOfferSeenDataRequest &request) {
    if (!visit.TheWorld().Catalogue.FindOffer(request.OfferId)) throw Refused{ResponseCode::OfferIsNotFound};
    int &state = visit.Mine<OfferStates>().States[request.OfferId];
    // The state only rises, so a late report that an offer was seen doesn't undo Bought. This
    // relies on the values of LastOfferState growing with progress; an offer without an entry
    // starts at 0.
    state = std::max(state, int(request.LastOfferState));
    return true;
}

static void FillOffers(Visit &visit, Account &account, UserData &user) {
    const auto &states = visit.Of<OfferStates>(account.User.UserId).States;
    user.LobbyOffers.clear();
    // Each offer is copied, because its state is this player's own while the catalogue serves
    // everybody. Offers that he has no entry for keep the state from the catalogue.
    for (OfferData offer : visit.TheWorld().Catalogue.Offers) {
        if (IsPass(offer) && user.UserSeasonProgressData.IsVantikPassPlayer) continue;
        if (const auto state = states.find(offer.OfferId); state != states.end())
            offer.LastOfferState = LastOfferState(state->second);
        user.LobbyOffers.push_back(std::move(offer));
    }
}

void OpenShop(Answers &answers) {
    answers.On(Calls::BuyItem, &BuyItem);
    answers.On(Calls::BuyEnergy, &BuyEnergy);
    answers.On(Calls::GetEnergyPrice, &GetEnergyPrice);
    answers.On(Calls::BuyOffer, &BuyOffer);
    answers.On(Calls::UpdateOfferSeen, &UpdateOfferSeen);
    answers.Fill<UserData>(&FillOffers);
}

} // namespace OrdovaServer
