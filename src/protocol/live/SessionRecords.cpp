#include "protocol/live/SessionRecords.h"
#include "engine/storage/Record.h"
#include "protocol/live/RechargedItemInformation.h"

namespace OrdovaNetwork {

void V2GameOverData::List(Engine::RecordFields &fields) {
    using R = V2GameOverData;
    fields.Add<&R::Win, &R::P1Elo, &R::P2Elo, &R::P1Chips, &R::P2Chips, &R::P1XP, &R::P2XP, &R::P1EloDif,
               &R::P2EloDif, &R::P1ChipDif, &R::P2ChipDif, &R::P1XpDif, &R::P2XpDif, &R::P1EloBoost,
               &R::P2EloBoost, &R::P1EloProtect, &R::P2EloProtect, &R::P1XPBoost, &R::P2XPBoost, &R::Conceded,
               &R::Result, &R::NormalFinished, &R::P1MatchRewards, &R::P2MatchRewards, &R::P1WinProgress,
               &R::P2WinProgress, &R::P1DivisionEnteredName, &R::P2DivisionEnteredName>();
}

} // namespace OrdovaNetwork
namespace OrdovaService {

void RechargedItemInformation::List(Engine::RecordFields &fields) {
    using R = RechargedItemInformation;
    fields.Add<&R::Id, &R::Description, &R::RechargeType, &R::RechargeAmount>();
}

} // namespace OrdovaService
