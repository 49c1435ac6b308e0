#include "economy/ItemLook.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Text.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "views/Looks.h"

namespace Ordova::ItemLook {
using OrdovaService::ItemRarityType;

void LightStage(Engine::Widget &stage, std::optional<ItemRarityType> rarity) {
    constexpr Engine::LookName lights[] = {Looks::Rarity0, Looks::Rarity1, Looks::Rarity2,
                                           Looks::Rarity3, Looks::Rarity4, Looks::Rarity5};
    for (size_t i = 0; i < std::size(lights); ++i) stage.SetLook(lights[i], rarity && i == size_t(*rarity));
}

void LightStage(Engine::Widget &stage, const OrdovaService::ItemDetailData &reward) {
    LightStage(stage, reward.ItemData ? reward.ItemData->ItemRarity : ItemRarityType::Common);
}

void ShowCharges(Engine::Widget &tag, Engine::Icon &battery, Engine::Text &charges, int amount) {
    constexpr int low = 14, normal = 49;
    tag.Object().SetActive(true);
    battery.SetSign(amount <= low ? "battery-20" : amount <= normal ? "battery-50" : "battery");
    battery.SetLook(Looks::Warn, amount <= low);
    charges.SetLook(Looks::Warn, amount <= low);
    charges.SetText(std::to_string(amount));
}

std::string TimeLeftText(std::chrono::minutes left) {
    using namespace std::chrono;
    return FormatText(Localization::Localize("ID_Abr_DayHourMinute"), left / days(1),
                      left % days(1) / hours(1), (left % hours(1)).count());
}

} // namespace Ordova::ItemLook
