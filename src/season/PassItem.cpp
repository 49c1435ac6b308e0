/*
 * Shows one season reward in a place of the view. Make puts the component there, wires the click
 * and leaves it hidden; UpdateItem then fills it from a reward and the player's record, and
 * ResetUI hides it again.
 */
#include "season/PassItem.h"
#include "backend/PictureUrls.h"
#include "backend/WebApiConnection.h"
#include "economy/ItemLook.h"
#include "foundation/ui/RemotePictures.h"
#include "player_ui/Money.h"
#include "protocol/UserData.h"

namespace Ordova {
inline namespace UI {
using namespace OrdovaService;

PassItem &PassItem::Make(Engine::SceneObject &place) {
    const Views::PassItem view(place);
    auto &item = view.Root->Object().Add<PassItem>([&view](PassItem &made) { made.View = view; });
    // Chosen must be set before the player can click, as calling an empty std::function throws.
    view.Root->Clicked.Add(Engine::Ref<Engine::Component>(&item), [&item] { item.Chosen(item); });
    item.ResetUI();
    return item;
}

void PassItem::ResetUI() {
    gameObject().SetActive(false);
    View.Root->On = false;
}

// Chips go before gold, and gold before a counted item's value. A counted item of value 5 gives 5,
// but one of value 1 gives 0, so no number is shown on it.
static int AmountOf(const ItemDetailData &reward) { // 0: one of a kind
    if (reward.ChipAmount > 0) return reward.ChipAmount;
    if (reward.GoldAmount > 0) return reward.GoldAmount;
    const bool isCounted =
        reward.ItemData && reward.ItemData->ItemType.ShopItemType == ShopItemType::Numerable;
    return isCounted && reward.ItemData->ItemType.ItemValue > 1 ? reward.ItemData->ItemType.ItemValue : 0;
}

void PassItem::UpdateItem(const SeasonRewardData &reward, const WebApiConnection &connection,
                          RemotePictures &pictures) {
    mReward = reward.RewardedItem;
    gameObject().SetActive(true);
    View.Root->On = false;
    ItemLook::LightStage(*View.Root, mReward);
    const int amount = AmountOf(mReward);
    View.Amount->Object().SetActive(amount > 0);
    View.Amount->SetText(Money::Amount(amount));
    const PlayerData &player = *connection.PlayerData;
    // Free rewards are open to everybody, those of the paid track only to pass holders. A paid
    // reward for rank 10 therefore stays locked at rank 12 without the pass. Lock and tick exclude
    // each other.
    const bool isOpen = !reward.IsVantikPassReward || player.HasPass();
    const bool isReached = isOpen && player.Rank() >= reward.RequiredRank;
    View.Lock->Object().SetActive(!isReached);
    View.Tick->Object().SetActive(isReached);
    pictures.Show(*View.Picture, HelperManager::GetRewardUrl(mReward));
}

} // namespace UI
} // namespace Ordova
