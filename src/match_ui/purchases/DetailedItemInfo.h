#pragma once
#include "foundation/VantikBehaviour.h"
#include "match/Forward.h"
#include "protocol/ShopData.h"
#include "views/ItemInfo.h"

namespace Ordova {
inline namespace UI {

// A thing that somebody plays with, below the board: how strong it makes him, and, if it is this player's and
// not full, what recharging it costs. The match goes on beside it. IngamePurchases has it.
class DetailedItemInfo : public VantikBehaviour {
public:
    Views::ItemInfo View;
    static constexpr int Layer = 2; // above the board, below all dialogs of a match

    void Initialize(V2VantikGameManager &gameManager);
    void ShowPanel(const OrdovaService::UserItemData &equippedItem, bool isThisPlayers);
    // isQuick: it ran dry just now.
    void ShowPanel(const OrdovaService::PurchasableItemData &recharge, bool isQuick);
    void OnFrame() override; // out of sight while the money shop lies over it

private:
    void Fill(const OrdovaService::ItemData &item, std::optional<int> charges);
    void Recharge(PriceType currency);

    Engine::Ref<V2VantikGameManager> mGameManager;
    OrdovaService::PurchasableItemData mRecharge;
    bool mIsQuick = false;
};

} // namespace UI
} // namespace Ordova
