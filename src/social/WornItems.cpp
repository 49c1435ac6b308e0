/*
 * Fills a row of cards with the items somebody has equipped, one card for each class in Places.
 * The constructor makes the cards in the order of that table, and Show relies on it: card i
 * belongs to Places[i]. Show handles what empty and filled cards share and leaves the details of a
 * worn item to Fill.
 */
#include "social/WornItems.h"
#include "backend/HelperManager.h"
#include "backend/PictureUrls.h"
#include "economy/ItemLook.h"
#include "foundation/Localization.h"
#include "foundation/ui/RemotePictures.h"
#include "player_ui/StatManager.h"
#include <algorithm>

namespace Ordova {
inline namespace UI {
using namespace OrdovaService;

namespace {
struct Place {
    ItemClassType Class;
    const char *Sign; // while it is empty
};
constexpr Place Places[] = {{ItemClassType::CueStick, "minus"},
                            {ItemClassType::Glove, "glove"},
                            {ItemClassType::Glass, "glasses"},
                            {ItemClassType::Chalk, "cube"},
                            {ItemClassType::Watch, "watch"}};

StatManager StrengthsOf(const Views::WornItem &card) {
    return StatManager({card.Power, card.Spin, card.Helper, card.Time});
}
} // namespace

WornItems::WornItems(Engine::SceneObject &row, Whose whose) : mWhose(whose) {
    for (const Place &place : Places) {
        // The reference is good for this turn only, as the next emplace_back may move the cards.
        const Views::WornItem &card = mCards.emplace_back(row);
        card.Empty->SetSign(place.Sign);
        card.Name->Object().SetActive(whose == Whose::Own);
    }
}

void WornItems::Show(const std::vector<UserItemData> &items) {
    for (size_t i = 0; i < mCards.size(); ++i) {
        const Views::WornItem &card = mCards[i];
        // The first equipped item of the class wins; items that are owned but not equipped are
        // passed over.
        const auto worn = std::ranges::find_if(items, [&](const UserItemData &item) {
            return item.Equipped && item.ItemData.ItemClass == Places[i].Class;
        });
        const bool isWorn = worn != items.end();
        card.Empty->Object().SetActive(!isWorn);
        card.Picture->Object().SetActive(isWorn);
        // Hidden on every card first, so that nothing stays from an earlier Show. Only Fill goes
        // on to the charges, for a charged item of the player's own.
        card.Charge->Object().SetActive(false);
        card.Name->Alpha = isWorn ? 1 : 0.5;
        ItemLook::LightStage(*card.Stage, isWorn ? std::optional(worn->ItemData.ItemRarity) : std::nullopt);
        if (isWorn) {
            Fill(card, *worn);
            continue;
        }
        // An empty place shows the name of its class, at half strength, and no strengths.
        card.Name->SetText(HelperManager::GetLocalizedItemType(Places[i].Class));
        StrengthsOf(card).ResetStatImages();
    }
}

void WornItems::Fill(const Views::WornItem &card, const UserItemData &item) const {
    const int full = item.ItemData.ItemType.ItemValue;
    const bool isCharged = item.ItemData.ItemType.ShopItemType == ShopItemType::Charged;
    card.Name->SetText(Localization::Localize(item.ItemData.Description));
    card.Picture->Object().FindAbove<RemotePictures>()->Show(
        *card.Picture, HelperManager::GetImageUrl(item.ItemData.ImageName));
    // A charged item with Amount 0 shows its strengths as passive, with 3 as active. An item that
    // needs no charges is active whatever its Amount.
    StrengthsOf(card).UpdateItemStats(item.ItemData, isCharged && item.Amount <= 0 ? StatStateType::Passive
                                                                                   : StatStateType::Active);
    if (!isCharged || mWhose == Whose::Others) return;
    ItemLook::ShowCharges(*card.Charge, *card.Battery, *card.Charges, item.Amount);
    // With 3 charges left of an ItemValue of 10 this reads "3/10".
    card.Charges->SetText(std::to_string(item.Amount) + "/" + std::to_string(full));
}

} // namespace UI
} // namespace Ordova
