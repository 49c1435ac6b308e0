#include "economy/store/StoreCard.h"
#include "backend/RequestPipeline.h"
#include "economy/Goods.h"
#include "engine/core/World.h"
#include "engine/storage/PreferenceStore.h"
#include "engine/storage/Record.h"
#include "engine/ui/Interface.h"
#include "foundation/Localization.h"
#include "foundation/ui/NavigationExtension.h"
#include "player_ui/Money.h"
#include "protocol/PaymentData.h"

namespace Ordova {

void StoreClient::Purchase::List(Engine::RecordFields &fields) {
    using R = Purchase;
    fields.Add<&R::Product, &R::TransactionId, &R::Receipt, &R::Price, &R::Currency, &R::UserId>();
}

inline namespace UI {
constexpr int AboveAll = 1000; // canvases
constexpr const char *Key = "StorePurchases";

void StoreCard::OnCreate() {
    World().Provide<StoreClient>(*this);
}
void StoreCard::OnDestroy() {
    World().Withdraw<StoreClient>(*this);
}

void StoreCard::Buy(const OrdovaService::PaymentItemData &product, const std::string &userId, Answer answer) {
    mWanted = {product.Name, RequestPipeline::NewRequestId(), {}, product.Price, product.Currency, userId};
    mWanted.Receipt = Engine::WriteJson(OrdovaService::StoreReceipt{mWanted.Product, mWanted.TransactionId});
    mAnswer = std::move(answer);
    auto &interface = World().Get<Engine::Interface>();
    mCard.emplace(interface.MakeCanvas("Store", AboveAll).Object());
    mCard->Product->SetText(Goods::NameOf(product));
    mCard->Price->SetText(Money::PriceOf(product));
    const Engine::Ref<Engine::Component> self = this;
    mCard->Cancel->Clicked.Add(self, [this] { Close(false); });
    mCard->Pay->Clicked.Add(self, [this] { Close(true); });
    NavigationExtension::SetHorizontalNavigation({mCard->Pay.Get(), mCard->Cancel.Get()}, true, {});
    interface.Select(mCard->Pay.Get());
    mCover.emplace();
}

void StoreCard::OnFrame() {
    if (mCard && CrossPlatformInput::CurrentInputMethod().GetBackButtonDown()) Close(false);
}

void StoreCard::Close(bool pays) {
    mCard->Root->Object().Parent()->Destroy(); // its canvas
    mCard.reset();
    const std::string failure = pays ? Failure : Cancelled;
    if (failure.empty()) {
        auto purchases = Unconfirmed();
        purchases.push_back(mWanted);
        Keep(purchases);
    }
    After(0, [this, failure] { AnswerOnceKept(failure); });
}

// Until then what is below doesn't hear of the key or the touch that closed the card. What isn't on the disk
// yet could be forgotten, so it isn't paid.
void StoreCard::AnswerOnceKept(std::string failure) {
    const auto kept = failure.empty() ? World().Get<Engine::PreferenceStore>().IsWritten() : true;
    if (!kept) {
        After(0, [this] { AnswerOnceKept({}); });
        return;
    }
    if (!*kept) {
        Confirm(mWanted.TransactionId);
        failure = "DiskFull";
    }
    mCover.reset();
    std::exchange(mAnswer, nullptr)(failure.empty() ? &mWanted : nullptr, failure);
}

// ---- What isn't delivered yet outlives the game ----

std::vector<StoreClient::Purchase> StoreCard::Unconfirmed() const {
    return Engine::ReadJson<std::vector<Purchase>>(World().Get<Engine::PreferenceStore>().Text(Key))
        .value_or(std::vector<Purchase>());
}
void StoreCard::Confirm(const std::string &transactionId) {
    auto purchases = Unconfirmed();
    std::erase_if(purchases,
                  [&](const Purchase &purchase) { return purchase.TransactionId == transactionId; });
    Keep(purchases);
}
void StoreCard::Keep(const std::vector<Purchase> &purchases) {
    auto &store = World().Get<Engine::PreferenceStore>();
    purchases.empty() ? store.Delete(Key) : store.SetText(Key, Engine::WriteJson(purchases));
    store.Save();
}

} // namespace UI
} // namespace Ordova
