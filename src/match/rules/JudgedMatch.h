#pragma once
#include "engine/math/Math.h"
#include "match/Forward.h"
#include "match/MatchScreen.h"
#include "match/V2PlayerManager.h"
#include "match/V2StateManager.h"
#include "protocol/ObjectiveType.h"
#include "protocol/PlayerState.h"
#include "protocol/live/ShotRecords.h"
#include "table/TableState.h"
#include <memory>

namespace Ordova {

// The match as its judge sees it: who plays, which balls, where things stand, whom to tell. The game manager
// derives from it; a test puts a stand-in in its place.
class JudgedMatch : public virtual TableState {
public:
    MatchType TheMatchType = MatchType::Normal;
    std::unique_ptr<V2StateManager> GameStateManager = std::make_unique<V2StateManager>();
    std::unique_ptr<V2PlayerManager> GamePlayerManager; // none before the match starts
    Engine::Ref<V2CueBall> WhiteBall;
    Engine::Ref<Ordova::SnookerFreeBall> SnookerFreeBall; // on snooker tables
    MatchScreen *Screen = &NoScreen;                      // the in-match interface, once there is one

    virtual ~JudgedMatch() = default;

    // For the record of a shot.
    virtual OrdovaNetwork::SyncTurnData GetSyncTurnData() const = 0; // the balls as they lie
    virtual bool IsRepositionActive() const = 0; // this device's player is placing the cue ball

    // Rings around balls: one at each of these places on the simulated table, in its units.
    virtual void EnableIndicators(const std::vector<Engine::Vector3> &places) = 0;
    virtual void DisableIndicators() = 0;

    virtual void SendPlayerState(PlayerState state) = 0; // this and the next to the backend
    virtual void HandleObjectiveProgress(GameType game, OrdovaService::ObjectiveType objective) = 0;
    virtual void GetEnableConcede() = 0; // the player may give up now

private:
    static inline MatchScreen NoScreen;
};

} // namespace Ordova
