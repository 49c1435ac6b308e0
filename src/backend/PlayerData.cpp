#include "backend/PlayerData.h"

namespace Ordova {

const OrdovaService::UserTournamentProgressData *
PlayerData::GetUserTournamentProgress(GameType gameType) const {
    for (const auto &progress : UserData->UserTournamentProgressList)
        if (progress.GameType == gameType) return &progress;
    return nullptr;
}

} // namespace Ordova
