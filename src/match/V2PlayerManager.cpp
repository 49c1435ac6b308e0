#include "match/V2PlayerManager.h"
#include "foundation/Localization.h"
#include "foundation/Logger.h"

namespace Ordova {
using OrdovaNetwork::ClientType;
using OrdovaNetwork::PlayerGameResultType;

V2PlayerManager::V2PlayerManager(std::unique_ptr<V2VantikPlayer> player1,
                                 std::unique_ptr<V2VantikPlayer> player2, ClientType thisClientType,
                                 int startTurnIndex, bool multiPlayer, bool hotseat)
    : mPlayers{std::move(player1), std::move(player2)}, mTurn(startTurnIndex),
      mThisPlayerIndex(thisClientType == ClientType::Player1 ? 0 : 1), mMultiPlayer(multiPlayer),
      mHotseat(hotseat) {}

V2VantikPlayer *V2PlayerManager::GetPlayerWithType(ClientType playerType) const {
    for (const auto &player : mPlayers)
        if (player && player->PlayerType == playerType) return player.get();
    return nullptr;
}

std::string V2PlayerManager::NameOf(const V2VantikPlayer &player) const {
    if (!mHotseat) return player.Name();
    return Localization::Localize("ID_Player") + " " + std::to_string(int(player.PlayerType));
}

bool V2PlayerManager::IsItMyTurn() const {
    return !mMultiPlayer || mTurn == mThisPlayerIndex;
}

bool V2PlayerManager::IsItHotseatsTurn() const {
    return mHotseat && mTurn != mThisPlayerIndex;
}

void V2PlayerManager::PassTurn() {
    mTurn = 1 - mTurn;
    OnTurnChanged(IsItMyTurn(), mHotseat);
}

void V2PlayerManager::SetTurn(const std::string &userid) {
    mTurn = mPlayers[0]->PlayerId() == userid ? 0 : 1;
}

GameResultType V2PlayerManager::GameResult() const {
    if (mPlayers[0]->PlayerGameResult == PlayerGameResultType::Win) return GameResultType::Player1Win;
    if (mPlayers[1] && mPlayers[1]->PlayerGameResult == PlayerGameResultType::Win)
        return GameResultType::Player2Win;
    Logger::LogError("Game Result Error!", LogLevel::Debug_5);
    return GameResultType::Undefined;
}

} // namespace Ordova
