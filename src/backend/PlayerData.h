#pragma once
#include "backend/contracts/MatchData.h"
#include "backend/contracts/SessionData.h"
#include "backend/EquippedItemData.h"

namespace Ordova {

// What the client knows about the player who is logged in, and what follows him from the lobby into a match
// and back. WebApiConnection holds the current one; a login replaces it whole.
class PlayerData {
public:
    std::shared_ptr<OrdovaService::UserData> UserData = std::make_shared<OrdovaService::UserData>();
    std::shared_ptr<OrdovaService::MatchData> MatchData; // the match that is entered or played
    std::optional<OrdovaService::LoginData> LoginData;
    OrdovaService::GameData GameData;

    EquippedItemData UserEquippedItemData, OpponentEquippedItemData;
    Ordova::PlayerState PlayerState = Ordova::PlayerState::Loading; // the highest one reported
    Ordova::PlayerOnlineState PlayerOnlineState = Ordova::PlayerOnlineState::Available;
    bool Rematch = false;
    bool LastGameBreak = false; // this side broke in the last one

    int UserScore = 0, OpponentScore = 0; // matches won in a row of matches against one opponent
    int SessionMatchWonCount = 0;

    int EnergyCapacity() const { return UserData->IsVipPlayer ? 10 : 5; }
    const OrdovaService::UserTournamentProgressData *GetUserTournamentProgress(GameType gameType) const;
};

} // namespace Ordova
