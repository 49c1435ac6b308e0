#include "server/live/LiveReferee.h"
#include "ai/ShotTrial.h"
#include "match/ReceivedRecords.h"
#include "realtime/wire/GameConstants.h"
#include "realtime/wire/Pack.h"

namespace OrdovaServer {
using namespace OrdovaNetwork;

const SyncTurnData &TableOf(const RuleRecord &record) {
    return std::visit(
        [](const auto &rules) -> auto & { return rules.SyncTurnData; }, record);
}

// ---- What no honest device sends ----

// By the measure of the other device: what that one passes over, it never answers.
bool LiveReferee::IsPossible(const HitBallData &shot) {
    return Ordova::ReceivedRecords::IsShot(shot, GameConstants::MaxCuePower);
}
bool LiveReferee::IsPossible(const CueSyncData &pose) {
    return Ordova::ReceivedRecords::IsPose(pose);
}
bool LiveReferee::IsOnTable(Engine::Vector3 place) const {
    return Ordova::ReceivedRecords::IsOnTable(place, Ordova::TableGeometry::Of(mGame));
}

// ---- Agreement ----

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

std::string Facts(RuleRecord record) {
    return std::visit(
        [](auto &rules) {
            Forget(rules);
            rules.SyncSent = false;
            rules.SyncTurnData = {};
            return Pack(rules);
        },
        record);
}

} // namespace

bool LiveReferee::Agree(const RuleRecord &a, const RuleRecord &b) {
    return a.index() == b.index() && Facts(a) == Facts(b) &&
           TableOf(a).IsEqualTo(TableOf(b)) == SyncMismatchType::OK;
}

void LiveReferee::Settle(const RuleRecord &record) {
    mBalls = TableOf(record).BallArray;
    mShot.reset();
}

void LiveReferee::Place(Engine::Vector3 cueBall) {
    if (mBalls.empty()) return;
    mBalls[0].Position = cueBall;
    mBalls[0].State = BallState::OnTable;
}

// Balls that go back on their spots lie elsewhere in both records alike.
int LiveReferee::WhoIsRight(const std::array<RuleRecord, 2> &records) const {
    if (!mShot || mBalls.empty()) return -1;
    const auto *carom = std::get_if<CaromRuleData>(&records[0]);
    const size_t cueBall = carom && carom->CurrentCueBall == CaromBallType::Yellow ? 1 : 0;
    Ordova::BallPlaces places;
    for (const TransformData &ball : mBalls)
        places.push_back(ball.State == BallState::OnTable ? std::optional(ball.Position) : std::nullopt);
    if (places.size() != Ordova::TableData::Of(mGame).BallNames.size() || !places[cueBall]) return -1;

    Ordova::ShotTrial trial(mGame);
    trial.Begin(places, int(cueBall), *mShot, Ordova::ShotTrial::End::Rest, Ordova::ShotTrial::Care::Exact);
    int work = 100'000'000;
    if (!trial.Run(work)) return -1;

    constexpr double far = 10; // units; a ball that isn't where it should be at all
    std::array<double, 2> errors{};
    for (const int seat : {0, 1}) {
        const auto &balls = TableOf(records[size_t(seat)]).BallArray;
        if (balls.size() != places.size()) return 1 - seat;
        for (size_t i = 0; i < balls.size(); ++i) {
            const auto &place = trial.Outcome().Balls[i];
            const bool lies = balls[i].State == BallState::OnTable;
            const double distance = place && lies ? Engine::Length(balls[i].Position - *place) : far;
            if (place || lies) errors[size_t(seat)] += std::min(distance, far);
        }
    }
    return errors[0] == errors[1] ? -1 : errors[0] < errors[1] ? 0 : 1;
}

} // namespace OrdovaServer
