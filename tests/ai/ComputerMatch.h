#pragma once
#include "ai/VantikAgent.h"
#include "ai/VantikAgentBuilder.h"
#include "match/SnookerFreeBall.h"
#include "match/V2EightballReposition.h"
#include "match/V2SnookerReposition.h"
#include "match/V2VantikPlayer.h"
#include "protocol/UserData.h"
#include "support/MatchWorld.h"
#include "table/V2Cue.h"

// A match of the computer against itself, in the real match scene and with all that an agent does. The first
// player's agent sits in the person's place.
struct ComputerMatch : MatchWorld {
    Ordova::V2VantikGameManager *Match = nullptr;
    Ordova::VantikAgent *First = nullptr, *Second = nullptr;

    // The second one may pose as a person.
    ComputerMatch(Ordova::GameType game, double firstElo, double secondElo, bool poses = false) {
        Ordova::WebApiConnection::IsOfflineModeEnabled = true; // else the first player's cue is a weak one
        Connection->PlayerData->UserData->Elo = secondElo;
        Ordova::VantikAgentBuilder::Install();
        Match = &Enter(game, Ordova::MatchType::VersusAI, poses);
        Ordova::V2VantikGameManager::BuildAgent = nullptr;
        Second = dynamic_cast<Ordova::VantikAgent *>(Match->Agent.Get());
        Connection->PlayerData->UserData->Elo = firstElo;
        First =
            &Ordova::VantikAgentBuilder::BuildVantikAgent(*Match, *Match->GamePlayerManager->ThisPlayer());
    }

    // One frame; what the match asks of the person, the first agent does.
    void Play(double frame = 1 / 60.) {
        Ordova::BallInHand *hand = Match->EightballRep
                                       ? static_cast<Ordova::BallInHand *>(Match->EightballRep.Get())
                                       : Match->SnookerRep.Get();
        if (Match->GamePlayerManager->IsItMyTurn()) {
            if (Match->SnookerFreeBall && Match->SnookerFreeBall->IsActive() && mTurn != Choosing) {
                mTurn = Choosing;
                First->BeginFreeBallTurn();
            } else if (hand && hand->IsActive()) {
                hand->DisableReposition();
                First->BeginRepositionTurn();
            } else if (Match->Cue->IsCueEnabled() && Match->IsAvailableToPlay() && mTurn != Shooting) {
                mTurn = Shooting;
                First->BeginNormalTurn();
            }
        }
        if (!Match->Cue->IsCueEnabled() && mTurn == Shooting) mTurn = Idle;
        Frame(frame);
    }

    bool PlayToEnd(double longest = 7200) { // seconds of game time; false: it took longer
        for (double time = 0; time < longest && !Match->GameStateManager->IsGameOver; time += 1 / 60.) Play();
        return Match->GameStateManager->IsGameOver;
    }
    bool FirstHasWon() const {
        return Match->GamePlayerManager->ThisPlayer()->PlayerGameResult ==
               OrdovaNetwork::PlayerGameResultType::Win;
    }

private:
    enum { Idle, Shooting, Choosing } mTurn = Idle;
};
