#pragma once
#include "backend/contracts/ShopData.h"
#include "foundation/VantikBehaviour.h"
#include "match/Forward.h"
#include "views/ItemInfo.h"

namespace Ordova {
inline namespace UI {

// Offers to recharge a thing without leaving the table, which stays in play.
class OutOfChargePanel : public VantikBehaviour {
public:
    Views::ItemInfo View;
    static constexpr int Layer = 2; // above the board, below all dialogs of a match

    void Initialize(V2VantikGameManager &gameManager);
    void ShowItem(const OrdovaService::PurchasableItemData &rechargeItem);

private:
    void Recharge(PriceType currency);

    Engine::Ref<V2VantikGameManager> mGameManager;
    OrdovaService::PurchasableItemData mCurrentItem;
};

} // namespace UI
} // namespace Ordova
