#pragma once
#include "foundation/ui/VantikPanel.h"
#include "protocol/OfferData.h"
#include "protocol/RewardData.h"
#include "protocol/SeasonData.h"
#include "views/PurchaseRank.h"

namespace Ordova {
class PlayerData;
inline namespace UI {
class PurchaseRankAndRewardScrollItemAdapter;
class VantikPassItemDetail;

// Sells ranks of the season, showing what they bring; or shows, one after the other, the rewards of ranks
// that the player has just reached. It does the first unless it was told of new ranks.
class PurchaseRankAndRewardPanel : public VantikPanel {
public:
    Views::PurchaseRank View;
    using Rewards = std::vector<OrdovaService::ItemDetailData>;

    // --- What ranks bring the player, both ends included ---
    static Rewards GetPlusMaxRankRewards(int startIndex, int lastIndex,
                                         const PlayerData &player); // above the last
    // Does it bring more than trophies to get from one rank to another?
    static bool CheckRankForReward(int previousRank, int currentRank, const PlayerData &player);
    // After a purchase of the pass: the paid track from startIndex on, but free rewards only above
    // rankBefore.
    static Rewards GetRewardItemDetailDataList(bool newInVantikPass, int startIndex, int lastIndex,
                                               int rankBefore, const PlayerData &player);

    // --- Before it is opened: new ranks, whose rewards it shall show ---
    // The pass was bought, and his record says so.
    void SetVantikPassUpgradeOfferSettings(OrdovaService::ItemOfferType offerType, int rankBeforeResponse);
    void SetPanelConfiguration(const OrdovaService::RankUpData &rankUpData);
    bool CanShow(const PopupQueueItem &item) const override; // not ranks that bring nothing
    void ShowPopup(const PopupQueueItem &item) override;

    void OnCreate() override;
    void ShowPanel() override;
    void HidePanel() override;
    void ShowSample() override;

protected:
    void SetLocalizations() override;

private:
    void UpdateUI();
    void ShowRewards(const Rewards &rewards);
    void ShowPurchase();
    void ShowNextReward(bool isShown);      // how far it is to one, above the last rank
    void Reveal(Rewards rewards, int rank); // the first of what this rank brought
    void ShowReached();
    void RevealNext();
    void OnNextButtonClicked();
    void ChangeRankCount(int by);
    int MostRanks() const; // that can be bought
    void OnPurchaseRankButtonClicked();
    void SayWhatIsMissing(int64_t price);
    void SendBuyRankRequest();
    void OnRanksBought(int before);

    Engine::Ref<PurchaseRankAndRewardScrollItemAdapter> mRewardList;
    Engine::Ref<VantikPassItemDetail> mItemDetail;
    int mRankValue = 1;       // ranks to buy
    bool mRankGained = false; // shows what was reached
    Rewards mReached;         // all of it
    int mReachedRank = 1;
    size_t mRewardIndex = 0; // how many of them are seen
};

} // namespace UI
} // namespace Ordova
