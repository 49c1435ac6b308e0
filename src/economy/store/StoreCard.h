#pragma once
#include "economy/store/StoreClient.h"
#include "foundation/CrossPlatformInput.h"
#include "foundation/VantikBehaviour.h"
#include "protocol/PaymentData.h"
#include "views/StoreCard.h"

namespace Ordova {
inline namespace UI {

// Stands in for the platform's store, as there is none in this version: a card above everything else says
// that no money is taken, and the player chooses whether he would have paid.
class StoreCard : public VantikBehaviour, public StoreClient {
public:
    bool IsOpen = true;  // false: this device can't buy
    std::string Failure; // of every payment from now on
    PaymentProvider Owner = PaymentProvider::Google;
    std::vector<OrdovaService::PlayerSubscriptionInfoRequestModel> Known; // it renews none by itself

    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;

    bool IsAvailable() const override { return IsOpen; }
    PaymentProvider Provider() const override { return Owner; }
    std::vector<OrdovaService::PlayerSubscriptionInfoRequestModel> Subscriptions() const override {
        return Known;
    }
    void Buy(const OrdovaService::PaymentItemData &product, const std::string &userId,
             Answer answer) override;
    std::vector<Purchase> Unconfirmed() const override;
    void Confirm(const std::string &transactionId) override;
    const Views::StoreCard *Card() const { return mCard ? &*mCard : nullptr; } // nullptr: none is open

private:
    void Close(bool pays);
    void AnswerOnceKept(std::string failure);
    void Keep(const std::vector<Purchase> &purchases);

    std::optional<Views::StoreCard> mCard;
    Purchase mWanted;
    Answer mAnswer;
    std::optional<CrossPlatformInput::Cover> mCover; // what lies below takes neither keys nor touches
};

} // namespace UI
} // namespace Ordova
