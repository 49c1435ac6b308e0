#pragma once
#include "foundation/ui/VantikPanel.h"
#include "protocol/SeasonData.h"
#include "views/SeasonPass.h"
#include <map>

namespace Ordova {
inline namespace UI {
class PassItem;
class RemotePictures;
class VantikPassItemDetail;
class VantikPassRewardItem;

// The season: how far the player has come, what comes next, and all rewards of its ranks, five a page. Who
// has passed the last rank finds one more page, with what comes again and again.
class VantikPassRewardPanel : public VantikPanel {
public:
    Views::SeasonPass View;

    void OnCreate() override;
    void ShowPanel() override;
    void HidePanel() override;
    void OnShown(bool visibleAtBackground) override;

    int CurrentPage() const { return mCurrentPage; } // from 1
    int PageCount() const { return mPageCount; }

protected:
    void SetLocalizations() override;

private:
    using Reward = OrdovaService::ItemDetailData;
    void SetupRewardData();
    void GoToRank(); // to the page with the player's
    void SetupUI();
    void ShowNextReward();
    void ShowPage();
    void UpdatePassItems();
    void ShowPlusReward();
    void SetUIPlusReward(Engine::Button &card, Engine::Text &title, Engine::Image &picture, const char *key,
                         int interval, const std::optional<Reward> &reward);
    void Turn(int pages);
    void PassItemButtonClicked(const Reward &reward, Engine::Button &chosen);
    void Choose(Engine::Button *chosen); // nullptr: nothing
    bool IsPlusPage() const;
    void ShowPicture(Engine::Image &image, const Reward &reward);

    std::vector<Engine::Ref<VantikPassRewardItem>> mPassItems;
    Engine::Ref<VantikPassItemDetail> mItemDetail;
    Engine::Ref<RemotePictures> mPictures;
    Engine::Ref<Engine::Button> mChosen;
    // By rank. The first free one counts.
    std::map<int, const OrdovaService::SeasonRewardData *> mFreePassItems;
    std::map<int, std::vector<const OrdovaService::SeasonRewardData *>> mVantikPassItems;
    OrdovaService::SeasonRewards mRewards; // as of the last show
    int mCurrentPage = 1, mPageCount = 1;
    int mRank = 0; // that it went to
    uint64_t mMovement = 0;
};

} // namespace UI
} // namespace Ordova
