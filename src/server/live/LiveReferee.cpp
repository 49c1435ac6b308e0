#include "server/live/LiveReferee.h"
#include "match/MatchReferee.h"
#include "match/ReceivedRecords.h"
#include "protocol/live/GameConstants.h"
#include "protocol/live/Pack.h"
#include <algorithm>

namespace OrdovaServer::LiveReferee {
using namespace OrdovaNetwork;
constexpr auto TableOf = &Ordova::MatchReferee::TableOf;

// By the measure of the other device: what that one passes over, it never answers.
bool IsPossible(const HitBallData &shot) {
    return Ordova::ReceivedRecords::IsShot(shot, GameConstants::MaxCuePower);
}
bool IsPossible(const CueSyncData &pose) {
    return Ordova::ReceivedRecords::IsPose(pose);
}

namespace {

// Each device tells these from its own side, or at another moment.
void Forget(EightBallRuleData &rules) {
    rules.LeftPlayerBalls = rules.RightPlayerBalls = {};
    rules.Reposition = false;
}
void Forget(NineBallRuleData &rules) {
    rules.Reposition = false;
}
void Forget(SnookerRuleData &rules) {
    rules.Reposition = false;
}
void Forget(CaromRuleData &) {}

enum class Facts { All, OfTheShot };
std::string Read(RuleRecord record, Facts which) {
    return std::visit(
        [which](auto &rules) {
            Forget(rules);
            rules.SyncSent = false;
            rules.SyncTurnData = {};
            if (which == Facts::OfTheShot) rules.CurrentState = rules.PreviousState = 0;
            return Pack(rules);
        },
        record);
}

bool IsCueBallInHand(const RuleRecord &record) {
    return std::visit(
        [](const auto &rules) {
            if constexpr (requires { rules.Reposition; }) return rules.Reposition;
            return false;
        },
        record);
}

// How far the balls are from where they should lie, in units.
double Distance(const RuleRecord &said, const RuleRecord &own) {
    constexpr double far = 10; // a ball that isn't there at all
    const auto &balls = TableOf(said).BallArray, &places = TableOf(own).BallArray;
    double sum = 0;
    for (size_t i = IsCueBallInHand(own); i < places.size(); ++i) {
        const TransformData &one = balls[i], &other = places[i];
        const bool lie = one.State == BallState::OnTable && other.State == BallState::OnTable;
        if (lie)
            sum += std::min(Engine::Length(one.Position - other.Position), far);
        else if (one.State != other.State)
            sum += far;
    }
    return sum;
}

// A wrong fact weighs more than all balls together. Who is right in all that, but thinks that he is elsewhere
// in the match, is still wrong.
double Error(const RuleRecord &said, const RuleRecord &own) {
    const bool isJudgedAlike = TableOf(said).CurrentPlayerID == TableOf(own).CurrentPlayerID &&
                               Read(said, Facts::OfTheShot) == Read(own, Facts::OfTheShot);
    const bool isSameState = Read(said, Facts::All) == Read(own, Facts::All);
    return Distance(said, own) + (isJudgedAlike ? 0 : 1000) + (isSameState ? 0 : 1);
}

} // namespace

bool Agree(const RuleRecord &a, const RuleRecord &b) {
    return a.index() == b.index() && Read(a, Facts::All) == Read(b, Facts::All) &&
           TableOf(a).IsEqualTo(TableOf(b)) == SyncMismatchType::OK;
}

bool IsTrue(const RuleRecord &said, const RuleRecord &own) {
    constexpr double rounding = 0.01; // units, of all balls together
    return Error(said, own) < rounding;
}

int WhoIsRight(const std::array<RuleRecord, 2> &said, const RuleRecord &own) {
    const double first = Error(said[0], own), second = Error(said[1], own);
    return first == second ? -1 : second < first;
}

} // namespace OrdovaServer::LiveReferee
