#include "match/V2VantikPlayer.h"
#include "backend/WebApiConnection.h"
#include "foundation/Localization.h"
#include "foundation/PersonName.h"
#include "protocol/UserData.h"
#include "protocol/live/GameConstants.h"
#include "table/V2CueBall.h"
#include <algorithm>

namespace Ordova {
using namespace OrdovaService;
using OrdovaNetwork::EightBallType;

namespace {
constexpr int DefaultCueStat = 20; // power, spin and help of the cue that stands in for a used-up one
constexpr int OfflineStat = 50;    // power, spin and help of everybody who plays offline
constexpr int ComputerPower = 50, ComputerSpin = 50, ComputerHelper = 40;

bool CountsInMatch(const UserItemData &item) {
    switch (item.ItemData.ItemClass) {
    case ItemClassType::CueStick:
    case ItemClassType::Glass:
    case ItemClassType::Watch:
    case ItemClassType::Chalk:
    case ItemClassType::Glove: return item.Equipped;
    default: return false;
    }
}

std::string GroupText(EightBallType group, const char *solids, const char *stripes, bool toUpper) {
    if (group != EightBallType::Solids && group != EightBallType::Stripes) return {};
    return Localization::Localize(group == EightBallType::Solids ? solids : stripes,
                                  toUpper ? GuiLocalize::CaseType::AllUpper : GuiLocalize::CaseType::None);
}
} // namespace

V2VantikPlayer::V2VantikPlayer(std::shared_ptr<UserData> userData, OrdovaNetwork::ClientType playerType,
                               PlayerControllerType type)
    : Type(type), PlayerType(playerType), VantikUserData(std::move(userData)),
      Level(VantikUserData->GetLevel()), IsRookie(Level < RookieBelowLevel) {
    UpdatePlayerStatData();
}

const std::string &V2VantikPlayer::PlayerId() const {
    return VantikUserData->UserId;
}
std::string V2VantikPlayer::Name() const {
    return PersonName(VantikUserData->DisplayName.empty() ? VantikUserData->Name
                                                          : VantikUserData->DisplayName);
}

std::string V2VantikPlayer::DivisionName() const {
    return VantikUserData->DivisionData ? VantikUserData->DivisionData->DivisionName : "";
}

float V2VantikPlayer::LevelPercentage() const {
    float percentage = 0;
    int nextLevelXP = 0;
    UserData::GetLevel(percentage, nextLevelXP, VantikUserData->XP);
    return percentage;
}

double V2VantikPlayer::TurnTime(GameType game) const {
    using namespace OrdovaNetwork::GameConstants;
    return IsRookie ? RookieTime : GetGameTime(game) + V2ItemStatData::GetExtraTime(PlayerItemStatData.Time);
}

const UserItemData *V2VantikPlayer::GetEquippedCueItem() const {
    for (const auto &item : VantikUserData->UserItems)
        if (item.Equipped && item.ItemData.ItemClass == ItemClassType::CueStick) return &item;
    return nullptr;
}

std::string V2VantikPlayer::GetBallTypePlural(bool toUpper) const {
    return GroupText(PocketedBallType, "ID_Solids", "ID_Stripes", toUpper);
}

std::string V2VantikPlayer::GetBallTypeSingularString(bool toUpper) const {
    return GroupText(PocketedBallType, "ID_Solid", "ID_Stripe", toUpper);
}

void V2VantikPlayer::UpdatePlayerStatData() {
    int power = 0, spin = 0, helper = 0, time = 0;
    for (const auto &item : VantikUserData->UserItems) {
        if (!CountsInMatch(item)) continue;
        if (!item.IsDepleted()) {
            power += item.ItemData.Power;
            spin += item.ItemData.Spin;
            helper += item.ItemData.Helper;
            time += item.ItemData.Time;
        } else if (item.ItemData.ItemClass == ItemClassType::CueStick) {
            power += DefaultCueStat;
            spin += DefaultCueStat;
            helper += DefaultCueStat;
        }
    }
    if (Type == PlayerControllerType::Player && WebApiConnection::IsOfflineModeEnabled)
        power = spin = helper = OfflineStat;
    if (Type == PlayerControllerType::AI) {
        power = ComputerPower;
        spin = ComputerSpin;
        helper = ComputerHelper;
    }
    PlayerItemStatData.UpdateValues(power, spin, helper, time);
}

void V2VantikPlayer::UpdateUserItem(const OrdovaNetwork::SessionItemData &items) {
    for (const auto &item : items.PlayerItems)
        for (UserItemData &own : VantikUserData->UserItems) {
            if (!own.Equipped || own.ItemData.ItemId != item.ItemId) continue;
            own.Amount = item.Amount;
            own.ItemData.Power = item.Power;
            own.ItemData.Spin = item.Spin;
            own.ItemData.Helper = item.Helper;
            own.ItemData.Time = item.Time;
        }
    UpdatePlayerStatData();
}

} // namespace Ordova
