#pragma once
#include "foundation/MatchKinds.h"
#include "realtime/wire/RuleRecords.h"
#include <array>
#include <optional>

namespace OrdovaServer {

// What the game server knows of the table itself. It holds against whatever a device says.
class LiveReferee {
public:
    explicit LiveReferee(Ordova::GameType game) : mGame(game) {}

    static bool IsPossible(const OrdovaNetwork::HitBallData &shot); // with any cue
    static bool IsPossible(const OrdovaNetwork::CueSyncData &pose);
    bool IsOnTable(Engine::Vector3 place) const;

    void Place(Engine::Vector3 cueBall);
    void Strike(const OrdovaNetwork::HitBallData &shot) { mShot = shot; }
    bool HasShot() const { return mShot.has_value(); } // since the table was settled

    // Two devices' words on the same event. Do balls and judges agree?
    static bool Agree(const OrdovaNetwork::RuleRecord &a, const OrdovaNetwork::RuleRecord &b);
    // If they don't: which of the two saw what really happened? -1: no telling.
    int WhoIsRight(const std::array<OrdovaNetwork::RuleRecord, 2> &records) const;
    void Settle(const OrdovaNetwork::RuleRecord &record); // from here the next event begins

private:
    const Ordova::GameType mGame;
    std::vector<OrdovaNetwork::TransformData> mBalls;
    std::optional<OrdovaNetwork::HitBallData> mShot;
};

const OrdovaNetwork::SyncTurnData &TableOf(const OrdovaNetwork::RuleRecord &record);

} // namespace OrdovaServer
