#pragma once
#include "foundation/MatchKinds.h"
#include "realtime/wire/RuleRecords.h"
#include <array>

namespace OrdovaServer {

// Who has won, by the shots that both devices agreed on. It is asked when the players tell different results.
class LiveTally {
public:
    void Count(int seat, const OrdovaNetwork::RuleRecord &shot); // of the player who shot
    void CountLostTurn(int seat);                                // by the clock, in snooker
    int Winner(int targetScore) const;                           // seat; -1: it isn't over

private:
    void CountShot(int seat, const OrdovaNetwork::EightBallRuleData &shot);
    void CountShot(int seat, const OrdovaNetwork::NineBallRuleData &shot);
    void CountShot(int seat, const OrdovaNetwork::CaromRuleData &shot);
    void CountShot(int seat, const OrdovaNetwork::SnookerRuleData &shot);

    std::array<int, 2> mPoints{};
    int mWinner = -1;        // where a ball decides
    bool mIsCarom = false;   // a target score decides
    bool mIsCleared = false; // snooker: no ball is left
};

} // namespace OrdovaServer
