/*
 * Shows season rewards one page at a time and lets the player turn pages. Opening the panel copies
 * the rewards and indexes them by rank, finds the page of the player's rank, and only then fills
 * the widgets, which need both. Five columns are reused for the ordinary pages; from the last rank
 * on, an extra final page with recurring rewards takes their place. Columns and recurring cards
 * share one chosen button, which is cleared when the page turns or the panel hides.
 */
#include "season/VantikPassRewardPanel.h"
#include "backend/HelperManager.h"
#include "backend/PictureUrls.h"
#include "backend/WebApiConnection.h"
#include "engine/core/World.h"
#include "engine/ui/Tween.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "foundation/Phrases.h"
#include "foundation/ui/RemotePictures.h"
#include "foundation/ui/SwipeController.h"
#include "outside_services/OrdovaAnalytics.h"
#include "protocol/GameData.h"
#include "protocol/LoginData.h"
#include "protocol/UserData.h"
#include "season/PassItem.h"
#include "season/VantikPassItemDetail.h"
#include "season/VantikPassRewardItem.h"
#include <algorithm>

namespace Ordova {
inline namespace UI {
using namespace OrdovaService;

constexpr int RanksPerPage = 5;

// Rounds up, so ranks 1 to 5 are on page 1 and rank 6 is (6 + 4) / 5 = 2. Rank 0 gives page 0,
// which GoToRank has to lift to 1.
static int PageOf(int rank) {
    return (rank + RanksPerPage - 1) / RanksPerPage;
}

void VantikPassRewardPanel::OnCreate() {
    const Engine::Ref<Engine::Component> self = this;
    mPictures = gameObject().Add<RemotePictures>();
    mItemDetail =
        VantikPassItemDetail::Make(View.ItemDetail->Object(), *mOwner, VantikPassItemDetail::Form::Upright);
    // The reward is asked for at the click, not now, because the same columns are filled with
    // other ranks on each page turn.
    const auto chosen = [this](PassItem &item) { PassItemButtonClicked(item.Reward(), *item.View.Root); };
    for (int i = 0; i < RanksPerPage; ++i)
        mPassItems.emplace_back(VantikPassRewardItem::Make(View.Ranks->Object(), chosen));

    // This helper lives only during OnCreate, so it may capture by reference. The action is moved
    // into the listener, which outlasts the parameter.
    const auto bind = [&](Engine::Button &button, std::function<void()> action) {
        button.Clicked.Add(self, [this, action = std::move(action)] {
            mOwner->PlaySound(SoundType::MenuClick, true);
            action();
        });
    };
    bind(*View.PreviousPage, [this] { Turn(-1); });
    bind(*View.NextPage, [this] { Turn(1); });
    bind(*View.About, [this] { mOwner->GoToPanel(Ordova::PanelType::VantikPassAboutPanel); });
    bind(*View.PurchaseRank,
         [this] { mOwner->GoToPanel(Ordova::PanelType::VantikPassPurchaseRankAndRewardPanel); });
    bind(*View.UpgradeNow, [this] {
        World().Get<OrdovaAnalytics>().SendEvents("CLICKED_VANTIK_PASS_PURCHASE");
        mOwner->GoToPanel(Ordova::PanelType::VantikPassOfferPanel);
    });
    View.Ranks->Object().Add<SwipeController>().SetActions([this] { Turn(1); }, [this] { Turn(-1); }, {}, {});
    // The recurring page is the last one, so it only has a swipe back.
    View.VantikPassPlus->Object().Add<SwipeController>().SetActions({}, [this] { Turn(-1); }, {}, {});
    DefaultHighlightedButton = View.NextPage;
}

void VantikPassRewardPanel::ShowPanel() {
    VantikPanel::ShowPanel();
    SetupRewardData();
    GoToRank();
    SetupUI();
}
// With a last rank of 50, rank 12 gives page 3 of 10, while rank 50 gives page 11 of 11. Without
// login data the last rank counts as 0, so there are two pages and the second opens.
void VantikPassRewardPanel::GoToRank() {
    const PlayerData &player = *mWebConnection->PlayerData;
    // Remembered so that OnShown moves to another page only after a change of rank. Otherwise the
    // player stays on the page he had turned to.
    mRank = player.Rank();
    const int last = player.LoginData ? player.LoginData->SeasonData.MaxSeasonLevel : 0;
    mPageCount = std::max(PageOf(last), 1);
    mCurrentPage = std::clamp(PageOf(player.Rank()), 1, mPageCount);
    // Reaching the last rank is enough. The recurring page is added behind the ordinary ones and
    // opened at once.
    if (player.Rank() >= last) mCurrentPage = ++mPageCount;
}
void VantikPassRewardPanel::OnShown(bool visibleAtBackground) {
    VantikPanel::OnShown(visibleAtBackground);
    if (mRank != mWebConnection->PlayerData->Rank())
        GoToRank(); // what lay on it may have sold some, or the pass
    // Needed even at an unchanged rank, since buying the pass alone changes which buttons and
    // rewards are shown.
    SetupUI();
}
void VantikPassRewardPanel::HidePanel() {
    VantikPanel::HidePanel();
    Choose(nullptr);
}

// ---- What it shows ----

void VantikPassRewardPanel::SetupRewardData() {
    // Both maps point into this copy, so they must be rebuilt whenever it is replaced.
    mRewards = mWebConnection->PlayerData->GameData->SeasonRewards;
    mFreePassItems.clear();
    mVantikPassItems.clear();
    // Here emplace keeps the first reward of a rank and ignores later ones, while the loop for the
    // pass below collects them all.
    for (const SeasonRewardData &reward : mRewards.FreePassRewards)
        mFreePassItems.emplace(reward.RequiredRank, &reward);
    for (const SeasonRewardData &reward : mRewards.VantikPassRewards)
        mVantikPassItems[reward.RequiredRank].push_back(&reward);
}

void VantikPassRewardPanel::SetLocalizations() {
    // A hidden panel can skip this, because ShowPanel sets all texts anew.
    if (IsActive) SetupUI();
}

void VantikPassRewardPanel::SetupUI() {
    const PlayerData &player = *mWebConnection->PlayerData;
    const bool hasPass = player.HasPass();
    View.PassAndSeason->SetText(Say("ID_VantikPass") + " - " + Say("ID_Season") + " " +
                                std::to_string(player.Season()));
    View.SeasonDay->SetText(HelperManager::DaysText(player.SeasonDaysLeft()));
    View.Rank->SetText(std::to_string(player.Rank()));
    View.NextRank->SetText(std::to_string(player.Rank() + 1));
    View.StarCount->SetText(std::to_string(player.Star()));
    int i = 0;
    // With 3 stars, children 0 to 2 are on and the others off. Each one is set, as an earlier call
    // may have lit more.
    for (Engine::SceneObject *star : View.Stars->Object().Children())
        star->Find<Engine::Widget>()->On = i++ < player.Star();
    View.VantikPassLock->Object().SetActive(!hasPass);
    View.UpgradeInfo->Object().SetActive(!hasPass);
    View.UpgradeNow->Object().SetActive(!hasPass);
    View.PurchaseInfo->Object().SetActive(hasPass);
    View.PurchaseRank->Object().SetActive(hasPass);
    mPictures->Show(*View.PassPicture, HelperManager::GetOfferUrl("VantikPass"));
    ShowNextReward();
    ShowPage();
}

// The next rank that brings this player something.
void VantikPassRewardPanel::ShowNextReward() {
    const PlayerData &player = *mWebConnection->PlayerData;
    const int next = player.Rank() + 1;
    const bool hasPass = player.HasPass();
    const auto free = mFreePassItems.find(next);
    const auto paid = mVantikPassItems.find(next);
    // For an interval of 5, rank 55 brings the reward and rank 56 nothing. The interval is tested
    // first, so a zero never becomes a divisor.
    const auto plus = [next](const std::optional<Reward> &reward, int interval) {
        return interval > 0 && next % interval == 0 ? reward : std::nullopt;
    };
    // This looks at the coming rank, so it is already true for a player who stands on the last
    // one.
    const bool isPlus = !player.LoginData || next > player.LoginData->SeasonData.MaxSeasonLevel;
    std::optional<Reward> reward;
    // Rewards listed for the rank go before recurring ones, and with a pass its reward goes before
    // the free one. Taking front() needs no test, because a rank gets into the map only together
    // with its first reward.
    if (hasPass && paid != mVantikPassItems.end())
        reward = paid->second.front()->RewardedItem;
    else if (free != mFreePassItems.end())
        reward = free->second->RewardedItem;
    else if (isPlus && hasPass)
        reward = plus(mRewards.PlusVantikPassReward, mRewards.PlusVantikPassInterval);
    else if (isPlus)
        reward = plus(mRewards.PlusFreePassReward, mRewards.PlusFreePassInterval);
    View.GetTier->SetText(FormatText(Say("ID_GetTierXRewardsNow"), next));
    View.GetTier->Object().SetActive(reward.has_value());
    // The parent is switched, so that what surrounds the picture disappears with it.
    View.NextReward->Parent()->Object().SetActive(reward.has_value());
    if (reward) ShowPicture(*View.NextReward, *reward);
}

// Being on the final page isn't enough: before the last rank, that page still shows ordinary
// columns.
bool VantikPassRewardPanel::IsPlusPage() const {
    const PlayerData &player = *mWebConnection->PlayerData;
    return mCurrentPage == mPageCount &&
           (!player.LoginData || player.Rank() >= player.LoginData->SeasonData.MaxSeasonLevel);
}

void VantikPassRewardPanel::ShowPage() {
    View.Page->SetText(std::to_string(mCurrentPage));
    View.TotalPage->SetText("/" + std::to_string(mPageCount));
    View.PreviousPage->Interactable = mCurrentPage > 1;
    View.NextPage->Interactable = mCurrentPage < mPageCount;
    const bool isPlus = IsPlusPage();
    View.Ranks->Object().SetActive(!isPlus);
    View.Band->Object().SetActive(!isPlus);
    View.FreePass->Object().SetActive(!isPlus);
    View.VantikPass->Object().SetActive(!isPlus);
    View.VantikPassPlus->Object().SetActive(isPlus);
    // Only the kind of page that is visible gets filled.
    isPlus ? ShowPlusReward() : UpdatePassItems();
}

void VantikPassRewardPanel::UpdatePassItems() {
    // Starts one below the first rank of the page, as the loop counts up before use: page 3 starts
    // at 10 and fills 11 to 15.
    int rank = RanksPerPage * (mCurrentPage - 1);
    for (const auto &column : mPassItems) {
        // This lookup advances the rank, so it must stay ahead of the other uses in the loop. A
        // rank without rewards gets nullptr and an empty list, which replace what the column had
        // from another page.
        const auto free = mFreePassItems.find(++rank);
        const auto paid = mVantikPassItems.find(rank);
        column->InitData(rank, free == mFreePassItems.end() ? nullptr : free->second,
                         paid == mVantikPassItems.end() ? std::vector<const SeasonRewardData *>()
                                                        : paid->second,
                         *mWebConnection, *mPictures);
    }
}

void VantikPassRewardPanel::ShowPlusReward() {
    std::optional<Reward> trophy;
    // Wrapped as an ordinary reward, so that the trophy card can go through the same function as
    // the other two.
    if (mRewards.PlusTrophyReward) trophy = Reward{.TrophyItemData = mRewards.PlusTrophyReward};
    SetUIPlusReward(*View.FreePassReward, *View.EveryFreePassReward, *View.PictureFreePassReward,
                    "ID_GetRewardEveryXRank", mRewards.PlusFreePassInterval, mRewards.PlusFreePassReward);
    SetUIPlusReward(*View.FreePassTrophy, *View.EveryFreePassTrophy, *View.PictureFreePassTrophy,
                    "ID_GetTrophyEveryXRank", mRewards.PlusTrophyInterval, trophy);
    SetUIPlusReward(*View.VantikPassReward, *View.EveryVantikPassReward, *View.PictureVantikPassReward,
                    "ID_GetRewardEveryXRank", mRewards.PlusVantikPassInterval, mRewards.PlusVantikPassReward);
}
void VantikPassRewardPanel::SetUIPlusReward(Engine::Button &card, Engine::Text &title, Engine::Image &picture,
                                            const char *key, int interval,
                                            const std::optional<Reward> &reward) {
    card.Object().SetActive(reward && interval > 0);
    if (!reward || interval <= 0) return;
    title.SetText(FormatText(Say(key), InBrass(std::to_string(interval))));
    ShowPicture(picture, *reward);
    // This runs each time the page is shown. Without removing the former listener, one click would
    // be handled once for each showing.
    card.Clicked.Remove(this);
    // The reward is captured by value, because the trophy passed in lives only until
    // ShowPlusReward returns.
    card.Clicked.Add(Engine::Ref<Engine::Component>(this),
                     [this, &card, reward = *reward] { PassItemButtonClicked(reward, card); });
}

void VantikPassRewardPanel::ShowPicture(Engine::Image &image, const Reward &reward) {
    mPictures->Show(image, HelperManager::GetRewardUrl(reward));
}

// ---- What the player does ----

void VantikPassRewardPanel::Turn(int pages) {
    const int page = mCurrentPage + pages;
    // Swipes get here without regard to the page buttons being disabled, so the range is checked
    // again.
    if (page < 1 || page > mPageCount) return;
    mCurrentPage = page;
    // The columns are about to get other ranks, and a choice left on a button would then belong to
    // the wrong reward.
    Choose(nullptr);
    ShowPage();
    Engine::Widget &shown = IsPlusPage() ? *View.VantikPassPlus : *View.Ranks;
    // The former movement ends first, since both could write the alpha and position of the same
    // widget.
    Engine::Tween::Finish(World(), mMovement);
    constexpr double seconds = 0.2, away = 120; // canvas units
    // Going forward, the page starts 120 units to the right and invisible, is at 60 and half
    // visible midway, and ends at 0. Going back, it comes from the left.
    mMovement = Engine::Tween::Run(*this, seconds, [&shown, pages](double t) {
        shown.Alpha = t;
        shown.Object().Transform.LocalPosition.x = pages * away * (1 - t);
    });
}

void VantikPassRewardPanel::PassItemButtonClicked(const Reward &reward, Engine::Button &chosen) {
    // A second click on the chosen button changes nothing and makes no sound.
    if (mChosen == &chosen) return;
    mOwner->PlaySound(SoundType::MenuClick, true);
    Choose(&chosen);
    mItemDetail->FillInfo(reward);
}
// The old button goes off before the new one goes on, so at most one is lit. With nullptr the
// details are reset even if nothing was chosen.
void VantikPassRewardPanel::Choose(Engine::Button *chosen) {
    if (mChosen) mChosen->On = false;
    mChosen = chosen;
    if (chosen)
        chosen->On = true;
    else
        mItemDetail->ResetUI();
}

} // namespace UI
} // namespace Ordova
