#pragma once
#include "foundation/ui/PopupPanel.h"
#include "protocol/ChestData.h"
#include "protocol/ShopData.h"
#include "views/Chest.h"

namespace Ordova {
inline namespace UI {
class ChestItemScrollAdapter;

// A chest: what may be inside, what it costs, and, if it is the player's, how many he has and the button that
// opens one.
class OpenChestPanel : public PopupPanel<Views::Chest> {
public:
    // Before it is opened: one from the equipment, his or for sale, or a look at one that can be won.
    void UpdateOpenChestPanel(const OrdovaService::PurchasableItemData &chest);
    void PreviewChest(const OrdovaService::ItemData &chest);

    void OnCreate() override;
    void OnShown(bool visibleAtBackground) override; // also when the reward has been seen
    Engine::Widget *FirstByKeys() const override;
    void ShowSample() override;

private:
    using Reward = OrdovaService::ChestRewardResponse;
    void Fill();
    void AskWhatIsInside();
    void ShowClosed();
    void ShowRemaining();
    int Remaining() const;
    void OnBuyButtonClicked();
    void OnOpenChestButtonClicked();
    void SendChestRewardRequest();
    void OpenLid(const Reward &reward);

    Engine::Ref<ChestItemScrollAdapter> mContents;
    OrdovaService::PurchasableItemData mChest;
    bool mIsPreview = false;
};

} // namespace UI
} // namespace Ordova
