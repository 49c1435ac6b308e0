#include "match_ui/purchases/IngamePaymentPanel.h"
#include "backend/WebApiConnection.h"
#include "economy/Goods.h"
#include "economy/PaymentHelper.h"
#include "economy/PaymentItem.h"
#include "economy/Purchases.h"
#include "economy/store/StorePurchaseConnection.h"
#include "engine/core/World.h"
#include "foundation/Localization.h"
#include "match/V2VantikGameManager.h"
#include "match_ui/IngameUIManager.h"
#include "match_ui/purchases/IngamePurchases.h"
#include "player_ui/Money.h"

namespace Ordova {
inline namespace UI {
using namespace OrdovaService;

void IngamePaymentPanel::SetUp(V2VantikGameManager &gameManager, PriceType sells) {
    Initialize(*gameManager.IngameUIManager);
    mGameManager = gameManager;
    const Engine::Ref<Engine::Component> self = this;
    View.Title->SetKey(sells == PriceType::Gold ? "ID_BuyGold" : "ID_BuyChips");
    View.Info->Clicked.Add(self, [this, sells] { Explain(sells); });
    View.Close->Clicked.Add(self, [this] {
        mGameManager->IngameUIManager->PlaySound(SoundType::ButtonClick, true);
        HidePanel();
    });
    DefaultHighlightedButton = View.Close;
    const WebApiConnection &connection = *gameManager.WebConnection;
    if (sells == PriceType::Gold)
        mPackages = Goods::GoldPackages(*connection.PlayerData);
    else
        mOffers = Goods::ChipOffers(*connection.PlayerData);
    for (size_t i = 0; i < std::max(mPackages.size(), mOffers.size()); ++i) {
        PaymentItem &card = PaymentItem::Make(*View.Packages);
        card.View.Root->Clicked.Add(self, [this, i] { OnCardClicked(i); });
        mCards.push_back(card);
    }
}
void IngamePaymentPanel::Explain(PriceType currency) {
    const auto say = [](const char *key) { return Localization::Localize(key); };
    const bool isGold = currency == PriceType::Gold;
    mGameManager->IngameUIManager->PlaySound(SoundType::MenuClick, true);
    mGameManager->IngameUIManager->ShowMessageBox(
        {.Title = say(isGold ? "ID_CurrencyGoldTitle" : "ID_CurrencyChipTitle"),
         .Description = isGold
                            ? say("ID_CurrencyGoldDescription1") + "\n" + say("ID_CurrencyGoldDescription2")
                            : say("ID_CurrencyChipDescription1"),
         .Buttons = {{say("ID_Ok")}}});
}
void IngamePaymentPanel::Open(int64_t missing) {
    for (size_t i = 0; i < mCards.size(); ++i) // their pictures went when it was closed
        mPackages.empty() ? mCards[i]->UpdateData(mOffers[i], int(i) + 1)
                          : mCards[i]->UpdateData(mPackages[i], int(i) + 1);
    PaymentItem::LightOne(mCards, missing);
    ShowPanel();
}

void IngamePaymentPanel::OnCardClicked(size_t index) {
    mGameManager->IngameUIManager->PlaySound(SoundType::MenuClick, true);
    auto &purchases = *mGameManager->Object().Find<IngamePurchases>();
    PaymentHelper::SendEvents(World(), mPackages.empty() ? "CLICKED_CHIP_PACKAGE_PURCHASE"
                                                         : "CLICKED_GOLD_PACKAGE_PURCHASE");
    if (mPackages.empty())
        return World().Get<Purchases>().BuyOffer(
            *mGameManager->IngameUIManager, *this, mOffers[index], TransactionOrigin::Shop,
            [this] { ShowSuccess(); }, [this] { HidePanel(); });
    World().Get<StorePurchaseConnection>().Pay(mPackages[index], *mGameManager->IngameUIManager, this,
                                               [this, &purchases](const V2PaymentResult &result) {
                                                   if (!result.Error.empty()) return HidePanel();
                                                   PaymentHelper::SendPaymentOriginDataToBackend(
                                                       *mGameManager->WebConnection,
                                                       purchases.PaymentOriginData);
                                                   ShowSuccess();
                                               });
}

void IngamePaymentPanel::ShowSuccess() {
    HidePanel();
    mGameManager->IngameUIManager->ShowMessageBox(
        {.Title = Localization::Localize("ID_Success"),
         .Description = Localization::Localize("ID_PurchaseSuccess")});
}

} // namespace UI
} // namespace Ordova
