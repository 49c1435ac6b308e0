#pragma once
#include "engine/core/Event.h"
#include "foundation/BackendTypes.h"
#include "match/V2VantikPlayer.h"

namespace Ordova {

// The players of a match, and whose turn it is. The first player has seat Player1. Practice, challenges and
// the tutorial have no second one.
class V2PlayerManager {
public:
    int SetScore = 0;                        // points that win in carom
    Engine::Event<bool, bool> OnTurnChanged; // isMyTurn, isHotseat

    V2PlayerManager(std::unique_ptr<V2VantikPlayer> player1, std::unique_ptr<V2VantikPlayer> player2,
                    OrdovaNetwork::ClientType thisClientType, int startTurnIndex, bool multiPlayer,
                    bool hotseat);

    V2VantikPlayer *CurrentPlayer() const { return mPlayers[mTurn].get(); }
    V2VantikPlayer *OpponentPlayer() const { return mPlayers[1 - mTurn].get(); }
    V2VantikPlayer *ThisPlayer() const { return mPlayers[mThisPlayerIndex].get(); } // of this device
    V2VantikPlayer *OtherPlayer() const { return mPlayers[1 - mThisPlayerIndex].get(); }
    V2VantikPlayer *GetPlayerWithType(OrdovaNetwork::ClientType playerType) const;
    std::string NameOf(const V2VantikPlayer &player) const; // at one screen "Player 1" and "Player 2"

    bool IsItMyTurn() const;       // at one screen: the first player's
    bool IsItHotseatsTurn() const; // at one screen: the second player's
    bool IsSomebodyHereToPlay() const { return IsItMyTurn() || IsItHotseatsTurn(); }
    void PassTurn();
    void SetTurn(const std::string &userid);
    void SetMatchScore(int setScore) { SetScore = setScore; }
    GameResultType GameResult() const;

private:
    std::unique_ptr<V2VantikPlayer> mPlayers[2];
    int mTurn;
    int mThisPlayerIndex;
    bool mMultiPlayer;
    bool mHotseat;
};

} // namespace Ordova
