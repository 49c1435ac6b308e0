#pragma once
#include "foundation/ui/GuiPanel.h"
#include "match/Forward.h"
#include "protocol/OfferData.h"
#include "views/IngamePayment.h"

namespace Ordova {
inline namespace UI {
class PaymentItem;

// The money shop of a match: gold for real money, or chips for gold. The match goes on behind it.
class IngamePaymentPanel : public GuiPanel {
public:
    Views::IngamePayment View;

    void SetUp(V2VantikGameManager &gameManager, PriceType sells);
    void Open(int64_t missing); // lights what is enough; 0: nothing in particular

private:
    void Explain(PriceType currency); // what it is for
    void OnCardClicked(size_t index);
    void ShowSuccess();

    Engine::Ref<V2VantikGameManager> mGameManager;
    std::vector<Engine::Ref<PaymentItem>> mCards;
    std::vector<OrdovaService::PaymentItemData> mPackages; // as the cards show them: the one or the other
    std::vector<OrdovaService::OfferData> mOffers;
};

} // namespace UI
} // namespace Ordova
