#include "server/live/LiveTally.h"
#include <algorithm>

namespace OrdovaServer {
using namespace OrdovaNetwork;

void LiveTally::Count(int seat, const RuleRecord &shot) {
    std::visit([&](const auto &rules) { CountShot(seat, rules); }, shot);
}

void LiveTally::CountShot(int seat, const EightBallRuleData &shot) {
    if (shot.PlayerGameResult == PlayerGameResultType::NoResult) return;
    const bool wins =
        shot.PlayerGameResult == PlayerGameResultType::Win && shot.FaulType == EightBallFoul::NO_FAUL;
    mWinner = wins ? seat : 1 - seat;
}
void LiveTally::CountShot(int seat, const NineBallRuleData &shot) {
    if (shot.NineBallOut && shot.FaulType == NineBallFoul::NoFoul) mWinner = seat;
}
void LiveTally::CountShot(int seat, const CaromRuleData &shot) {
    mIsCarom = true;
    mPoints[size_t(seat)] += shot.Scored && shot.FaulType == CaromFoul::NoFoul;
}

// The devices say it before they count: a cue ball that hit nothing is no foul yet.
void LiveTally::CountShot(int seat, const SnookerRuleData &shot) {
    if (shot.FirstBallType == SnookerBallType::None) return CountLostTurn(seat);
    const bool isFoul = shot.SnookyFoul.Foul != SnookerFoulType::NoFoul;
    mPoints[size_t(isFoul ? 1 - seat : seat)] += isFoul ? int(shot.SnookyFoul.Penalty) : shot.Point;
    mIsCleared = !isFoul && std::ranges::none_of(shot.Balls, [](const SnookerBallData &ball) {
        return ball.SnookerBallState == BallState::OnTable;
    });
}
void LiveTally::CountLostTurn(int seat) {
    mPoints[size_t(1 - seat)] += int(SnookerPenaltyType::Default);
}

int LiveTally::Winner(int targetScore) const {
    const int leader = mPoints[0] == mPoints[1] ? -1 : mPoints[1] > mPoints[0];
    if (mIsCarom) return std::ranges::max(mPoints) >= targetScore ? leader : -1;
    return mIsCleared ? leader : mWinner;
}

} // namespace OrdovaServer
