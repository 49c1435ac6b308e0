#pragma once
#include "foundation/BackendTypes.h"
#include "foundation/ui/VantikPanel.h"
#include "protocol/OfferData.h"
#include "views/MoneyShop.h"

namespace Ordova {
struct V2PaymentResult;
inline namespace UI {
class PaymentItem;

// The money shop: gold for real money as PanelType::BuyGoldPanel, chips for gold as BuyChipPanel. A page of
// its own, or a popup that says what the player lacks.
class PaymentPanel : public VantikPanel {
public:
    Views::MoneyShop View;

    // Before each opening. An explanation makes it a popup, which lights what is enough.
    void SetShowOption(const std::string &explanation, int64_t missing = 0);

    void OnCreate() override;
    void ShowPanel() override;
    void OnShown(bool visibleAtBackground) override;
    void OnHide() override;

protected:
    void SetLocalizations() override;

private:
    bool SellsGold() const { return PanelType == PanelType::BuyGoldPanel; }
    void UpdateData();
    void OnCardClicked(size_t index);
    void OnPaymentCompleted(const V2PaymentResult &result);
    void ShowVideo(); // for free chips, while there is one
    void WatchVideo();
    void ShowVideoReward(int chips);
    void CloseIfOpenedForWant();
    void ShowWhatCame(const std::vector<OrdovaService::ItemDetailData> &rewards);

    std::string mExplanation;
    int64_t mMissing = 0;
    VideoAdType mVideoAdType = VideoAdType::ChipPaymentPanel;
    std::vector<Engine::Ref<PaymentItem>> mCards;
    std::vector<OrdovaService::PaymentItemData> mPackages; // as the cards show them
    std::vector<OrdovaService::OfferData> mOffers;
    Engine::PicturePtr mCurrentPaymentItemSprite; // of the card that was clicked last
};

} // namespace UI
} // namespace Ordova
