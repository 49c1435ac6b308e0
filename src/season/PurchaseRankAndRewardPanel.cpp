/*
 * Serves as shop for ranks and as a show of rewards, with mRankGained deciding which of the two
 * UpdateUI draws. Buying goes from the count buttons through the price check to Purchases; if the
 * new ranks bring more than trophies, the same panel turns to revealing them. Popups and the pass
 * purchase enter that second part directly, through Reveal. Both parts get their rewards from
 * GetRewardItemDetailDataList and show them in one list, whose chosen entry fills the detail view.
 * Hiding the panel brings it back to selling.
 */
#include "season/PurchaseRankAndRewardPanel.h"
#include "backend/OwnedItems.h"
#include "backend/PopupQueueItem.h"
#include "backend/WebApiConnection.h"
#include "economy/LobbyPurchases.h"
#include "economy/Purchases.h"
#include "engine/core/World.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "foundation/ODCommonConstants.h"
#include "foundation/Phrases.h"
#include "lobby/LobbyManager.h"
#include "lobby/UserDataRefresh.h"
#include "player_ui/Money.h"
#include "protocol/GameData.h"
#include "protocol/LoginData.h"
#include "protocol/UserData.h"
#include "season/PurchaseRankAndRewardScrollItemAdapter.h"
#include "season/SeasonPanels.h"
#include "season/VantikPassItemDetail.h"
#include <algorithm>
#include <limits>

namespace Ordova {
inline namespace UI {
using namespace OrdovaService;

// ---- What ranks bring ----

static std::vector<ItemDetailData> PlusRewards(int startIndex, int lastIndex, const PlayerData &player,
                                               bool onlyOfPass) {
    // Collects what repeats at fixed intervals above the season's last level. The paid reward
    // needs the pass; onlyOfPass leaves out free rewards and trophies.
    const SeasonRewards &season = player.GameData->SeasonRewards;
    // Without login data the last level is unknown. Using lastIndex leaves the loop nothing to do,
    // so the result is empty.
    const int last = player.LoginData ? player.LoginData->SeasonData.MaxSeasonLevel : lastIndex;
    std::vector<ItemDetailData> rewards;
    // Ranks up to the last level belong to the tracks. With a last level of 100, a range from 95
    // to 110 starts here at 101.
    for (int rank = std::max(last + 1, startIndex); rank <= lastIndex; ++rank) {
        // Counts in multiples of the rank itself, not from the last level: an interval of 5 after
        // level 98 comes first at 100. An interval of 0 means never, and the check keeps it from
        // the division.
        const auto comes = [rank](int interval) { return interval > 0 && rank % interval == 0; };
        if (player.HasPass() && season.PlusVantikPassReward && comes(season.PlusVantikPassInterval))
            rewards.push_back(*season.PlusVantikPassReward);
        if (onlyOfPass) continue;
        if (season.PlusFreePassReward && comes(season.PlusFreePassInterval))
            rewards.push_back(*season.PlusFreePassReward);
        if (season.PlusTrophyReward && comes(season.PlusTrophyInterval))
            rewards.push_back({.TrophyItemData = season.PlusTrophyReward});
    }
    return rewards;
}
PurchaseRankAndRewardPanel::Rewards
PurchaseRankAndRewardPanel::GetPlusMaxRankRewards(int startIndex, int lastIndex, const PlayerData &player) {
    return PlusRewards(startIndex, lastIndex, player, false);
}

// Merges both tracks by rank and appends the repeating rewards. For a new pass with startIndex 1,
// rankBefore 10 and lastIndex 35, the paid track counts from 1 to 35 but the free one only from
// 11, as the player had the free rewards up to 10 already.
PurchaseRankAndRewardPanel::Rewards
PurchaseRankAndRewardPanel::GetRewardItemDetailDataList(bool newInVantikPass, int startIndex, int lastIndex,
                                                        int rankBefore, const PlayerData &player) {
    const SeasonRewards &season = player.GameData->SeasonRewards;
    // Points into the season's lists, which saves copying rewards before they are sorted.
    std::vector<const SeasonRewardData *> reached;
    const auto add = [&](const std::vector<SeasonRewardData> &track, int from) {
        for (const SeasonRewardData &reward : track)
            if (reward.RequiredRank >= from && reward.RequiredRank <= lastIndex) reached.push_back(&reward);
    };
    // The order of these three lines decides ties, as the sort is stable: at the same rank, the
    // free reward comes first for a new pass and the paid one otherwise.
    if (newInVantikPass) add(season.FreePassRewards, std::max(rankBefore + 1, startIndex));
    if (newInVantikPass || player.HasPass()) add(season.VantikPassRewards, startIndex);
    if (!newInVantikPass) add(season.FreePassRewards, startIndex);
    std::ranges::stable_sort(reached, {}, &SeasonRewardData::RequiredRank);
    Rewards rewards;
    for (const SeasonRewardData *reward : reached) rewards.push_back(reward->RewardedItem);
    // Splits the repeating rewards where the old ranks end. In the example above, 1 to 10 bring
    // those of the pass only, and 11 to 35 bring all kinds. Without a new pass the first range
    // ends before it starts and adds nothing. PlusRewards asks HasPass, so the record must show
    // the new pass by now.
    const int newFrom = newInVantikPass ? std::max(rankBefore + 1, startIndex) : startIndex;
    std::ranges::copy(PlusRewards(startIndex, newFrom - 1, player, true), std::back_inserter(rewards));
    std::ranges::copy(GetPlusMaxRankRewards(newFrom, lastIndex, player), std::back_inserter(rewards));
    return rewards;
}

bool PurchaseRankAndRewardPanel::CheckRankForReward(int previousRank, int currentRank,
                                                    const PlayerData &player) {
    // Starts one above previousRank, whose rewards were given before. Equal ranks make an empty
    // range, and so false.
    const Rewards rewards =
        GetRewardItemDetailDataList(false, previousRank + 1, currentRank, previousRank, player);
    return std::ranges::any_of(rewards, [](const auto &reward) { return !reward.TrophyItemData; });
}

// ---- The screen ----

void PurchaseRankAndRewardPanel::OnCreate() {
    const Engine::Ref<Engine::Component> self = this;
    mItemDetail =
        VantikPassItemDetail::Make(View.ItemDetail->Object(), *mOwner, VantikPassItemDetail::Form::LyingDown);
    mRewardList = View.Rewards->Object().Add<PurchaseRankAndRewardScrollItemAdapter>();
    mRewardList->Init();
    // Must be set before the first UpdateItems, which calls it for the last reward of the list.
    mRewardList->Chosen = [this](const ItemDetailData &reward) { mItemDetail->FillInfo(reward); };
    View.More->Clicked.Add(self, [this] { ChangeRankCount(1); });
    View.Fewer->Clicked.Add(self, [this] { ChangeRankCount(-1); });
    View.PurchaseButton->Clicked.Add(this, &PurchaseRankAndRewardPanel::OnPurchaseRankButtonClicked);
    View.Next->Clicked.Add(this, &PurchaseRankAndRewardPanel::OnNextButtonClicked);
}

void PurchaseRankAndRewardPanel::ShowPanel() {
    VantikPanel::ShowPanel();
    UpdateUI();
}

void PurchaseRankAndRewardPanel::HidePanel() {
    // Clearing mRankGained makes the panel a shop again for its next opening, and keeps a second
    // hiding from sending the request again.
    VantikPanel::HidePanel();
    // The server has given them already: the balances follow once they were seen.
    if (std::exchange(mRankGained, false)) World().Get<UserDataRefresh>().SendGetUserDataRequest();
    mRankValue = 1;
}

void PurchaseRankAndRewardPanel::SetLocalizations() {
    // Most texts here are put together in code, so a change of language has to build them anew. A
    // hidden panel can wait, as ShowPanel does it anyway.
    if (IsActive) UpdateUI();
}

void PurchaseRankAndRewardPanel::UpdateUI() {
    View.Purchase->Object().SetActive(!mRankGained);
    View.Reached->Object().SetActive(mRankGained);
    DefaultHighlightedButton = mRankGained ? View.Next : View.PurchaseButton;
    mRankGained ? ShowReached() : ShowPurchase();
}

void PurchaseRankAndRewardPanel::ShowRewards(const Rewards &rewards) {
    // UpdateItems reports no choice for an empty list, so the detail would keep showing a reward
    // of the list before.
    if (rewards.empty()) mItemDetail->ResetUI(); // else the last one is chosen
    mRewardList->UpdateItems(rewards);
}

// ---- Rewards of ranks that were reached ----

void PurchaseRankAndRewardPanel::SetVantikPassUpgradeOfferSettings(ItemOfferType offerType,
                                                                   int rankBeforeResponse) {
    constexpr int withRanks = 25;
    // The ranks of the bundle are added to the old rank here. From rank 10 it shows 1 to 35 and
    // announces 35; the plain pass shows the paid rewards of 1 to 10 and no free ones, since those
    // would start at 11.
    const int more = offerType == ItemOfferType::VantikPassWith25Ranks ? withRanks : 0;
    Reveal(GetRewardItemDetailDataList(true, 1, rankBeforeResponse + more, rankBeforeResponse,
                                       *mWebConnection->PlayerData),
           rankBeforeResponse + more);
}
void PurchaseRankAndRewardPanel::SetPanelConfiguration(const RankUpData &rankUpData) {
    Reveal(GetRewardItemDetailDataList(false, rankUpData.OldRank + 1, rankUpData.NewRank, rankUpData.OldRank,
                                       *mWebConnection->PlayerData),
           rankUpData.NewRank);
}
// Items that aren't about ranks pass unchecked.
bool PurchaseRankAndRewardPanel::CanShow(const PopupQueueItem &item) const {
    return !item.RankUpData || CheckRankForReward(item.RankUpData->OldRank, item.RankUpData->NewRank,
                                                  *mWebConnection->PlayerData);
}
void PurchaseRankAndRewardPanel::ShowPopup(const PopupQueueItem &item) {
    if (item.RankUpData) SetPanelConfiguration(*item.RankUpData);
}

// The list and the index must be set before RevealNext, which steps on from them, and mRankGained
// before UpdateUI, which picks the part to draw by it.
void PurchaseRankAndRewardPanel::Reveal(Rewards rewards, int rank) {
    mReachedRank = rank;
    mReached = std::move(rewards);
    mRewardIndex = 0;
    RevealNext();
    mRankGained = true;
    UpdateUI();
}
// One by one, unless there are many: then as many as the list shows at once.
void PurchaseRankAndRewardPanel::RevealNext() {
    constexpr size_t few = 10, row = 7;
    // Of 10 rewards each click shows one more; 12 come as 7 and then all 12. The limit keeps the
    // index within the list, and at 0 for an empty one.
    mRewardIndex = std::min(mRewardIndex + (mReached.size() > few ? row : 1), mReached.size());
}

void PurchaseRankAndRewardPanel::ShowReached() {
    View.Title->SetKey("ID_VantikPassUpgraded");
    View.Description->SetText(
        Exclaimed(Say("ID_YouHaveReachedRank") + " " + InBrass(std::to_string(mReachedRank))));
    View.RewardCount->SetText(Say("ID_Reward") + " " + std::to_string(mRewardIndex) + "/" +
                              std::to_string(mReached.size()));
    // The button says that it closes as soon as all are seen, in step with the test in
    // OnNextButtonClicked.
    View.Next->Object().FindBelow<Engine::Text>()->SetKey(
        mRewardIndex < mReached.size() ? "ID_NextItem" : "ID_VantikPassAboutClose");
    ShowNextReward(false);
    // Passes all that were seen so far, not just the new ones. The list thus grows with each step,
    // which makes the adapter scroll smoothly.
    ShowRewards({mReached.begin(), mReached.begin() + std::ptrdiff_t(mRewardIndex)});
}

void PurchaseRankAndRewardPanel::OnNextButtonClicked() {
    mOwner->PlaySound(SoundType::MenuClick, true);
    if (mRewardIndex >= mReached.size()) return Close();
    RevealNext();
    ShowReached();
}

// ---- Buying ranks ----

int PurchaseRankAndRewardPanel::MostRanks() const {
    constexpr int mostStars = std::numeric_limits<int16_t>::max();
    const int stars = mWebConnection->PlayerData->UserData->UserSeasonProgressData.TotalStarsGained;
    return std::max((mostStars - stars) / ODCommonConstants::StarCountOneRank, 1);
}

void PurchaseRankAndRewardPanel::ChangeRankCount(int by) {
    mOwner->PlaySound(SoundType::MenuClick, true);
    mRankValue = std::clamp(mRankValue + by, 1, MostRanks());
    ShowPurchase();
}

static int64_t PriceOfRanks(const PlayerData &player, int ranks) {
    // Widened before the multiplication, so a large count can't overflow an int.
    return int64_t(player.GameData->RankPrice) * ranks;
}

void PurchaseRankAndRewardPanel::ShowPurchase() {
    const PlayerData &player = *mWebConnection->PlayerData;
    // Buying 3 ranks at rank 10 shows "10 - 13" and the rewards of 11 to 13, as rank 10 is reached
    // already.
    const int rank = player.Rank(), goal = rank + mRankValue;
    View.Title->SetText(Say("ID_PurchaseRank") + " " +
                        InBrass(std::to_string(rank) + " - " + std::to_string(goal)));
    View.Description->SetKey("ID_PurchaseRankDescription");
    View.RankCount->SetText(mRankValue == 1 ? Say("ID_OneRank")
                                            : FormatText(Say("ID_AmountRanks"), mRankValue));
    View.Fewer->Interactable = mRankValue > 1;
    View.More->Interactable = mRankValue < MostRanks();
    View.Price->SetText(Money::Amount(PriceOfRanks(player, mRankValue)));
    const Rewards rewards = GetRewardItemDetailDataList(false, rank + 1, goal, rank, player);
    // The hint about the interval is for players at or past the last level whose chosen ranks
    // bring nothing. Below that level, or without login data, it stays hidden.
    ShowNextReward(rewards.empty() && player.LoginData &&
                   rank >= player.LoginData->SeasonData.MaxSeasonLevel);
    ShowRewards(rewards);
}

void PurchaseRankAndRewardPanel::ShowNextReward(bool isShown) {
    const PlayerData &player = *mWebConnection->PlayerData;
    const SeasonRewards &season = player.GameData->SeasonRewards;
    // Holders of the pass are told the interval of the paid reward, others that of the free one.
    // An interval of 0 hides the line, since no such reward comes.
    const int interval = player.HasPass() ? season.PlusVantikPassInterval : season.PlusFreePassInterval;
    View.NextReward->SetText(FormatText(Say("ID_GetRewardEveryXRank"), InBrass(std::to_string(interval))));
    View.NextReward->Object().SetActive(isShown && interval > 0);
}

void PurchaseRankAndRewardPanel::OnPurchaseRankButtonClicked() {
    mOwner->PlaySound(SoundType::MenuClick, true);
    // The season's end is checked before the gold, so nobody is sent to get gold for ranks that
    // can't be bought any more.
    if (TellOfSeasonsEnd(World().Get<LobbyManager>())) return;
    const PlayerData &player = *mWebConnection->PlayerData;
    const int64_t price = PriceOfRanks(player, mRankValue);
    if (player.UserData->Gold < price) return SayWhatIsMissing(price);
    SendBuyRankRequest();
}

// Names both what the player has and what he lacks: at a price of 300 and 120 gold, the text asks
// for 180 more. The popup itself gets the full price.
void PurchaseRankAndRewardPanel::SayWhatIsMissing(int64_t price) {
    auto &purchases = World().Get<LobbyPurchases>();
    const int64_t gold = mWebConnection->PlayerData->UserData->Gold;
    purchases.PaymentOriginData = PaymentOrigin::PurchaseRank;
    purchases.GoToNotEnoughCurrencyPopup(FormatText(Say("ID_YouHaveCurrency"), Money::Amount(gold),
                                                    InBrass(Money::NameOf(PriceType::Gold, gold))) +
                                             " " +
                                             FormatText(Say("ID_NeedCurrencyForRanks"),
                                                        Money::Amount(price - gold),
                                                        Money::NameOf(PriceType::Gold, price - gold)),
                                         PriceType::Gold, price);
}

void PurchaseRankAndRewardPanel::SendBuyRankRequest() {
    // The old rank has to be kept from before the payment, as OnRanksBought compares it with the
    // rank in the record afterwards.
    const int before = mWebConnection->PlayerData->Rank();
    World().Get<Purchases>().Pay(*mOwner, *this, Calls::BuyRanks, {mRankValue},
                                 [this, before](const auto &) { OnRanksBought(before); });
}

void PurchaseRankAndRewardPanel::OnRanksBought(int before) {
    World().Get<LobbyManager>().UpdateTopBar();
    World().Get<OwnedItems>().SendGetUserItemsRequest(this);
    const int now = mWebConnection->PlayerData->Rank();
    // Ranks that bring only trophies or nothing close the panel at once. Otherwise it stays open
    // and turns to the rewards, and the balances are asked for when it is hidden.
    if (!CheckRankForReward(before, now, *mWebConnection->PlayerData)) return Close();
    SetPanelConfiguration({before, now});
}

void PurchaseRankAndRewardPanel::ShowSample() {
    constexpr int ranks = 3;
    // Set directly, without the limit of MostRanks that the buttons keep.
    mRankValue = ranks;
    ShowPurchase();
}

} // namespace UI
} // namespace Ordova
