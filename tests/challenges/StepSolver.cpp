#include "challenges/StepSolver.h"
#include "match/V2VantikGameManager.h"
#include "table/TableData.h"
#include "table/V2Ball.h"
#include "table/V2Cue.h"
#include "table/V2SnookerBall.h"
#include <algorithm>
using namespace Ordova;
using Engine::Vector2;
using Engine::Vector3;
using OrdovaNetwork::HitBallData;

static Vector3 Flat(Vector3 v) {
    return {v.x, 0, v.z};
}

StepSolver::StepSolver(V2VantikGameManager &match)
    : mMatch(match), mChallenge(dynamic_cast<ChallengeManager &>(*match.Task)), mTrial(match.TheGameType) {}

StepSolver::Position StepSolver::Now() const {
    const ChallengeStepData &step = mChallenge.ChallengeStep();
    Position now;
    for (const auto &ball : mMatch.Balls)
        now.Balls.push_back(ball->Find<V2Ball>()->State() == BallState::OnTable
                                ? std::optional(ball->Transform.Position())
                                : std::nullopt);
    const auto lies = [](const auto &ball) { return ball.has_value(); };
    now.ToDo = IsPool(mMatch.TheGameType)
                   ? int(std::ranges::count_if(now.Balls, lies)) - 1
                   : std::max(step.TargetScore, step.TargetScoreStreak) - mChallenge.Score();
    now.ShotsLeft = mChallenge.ShotLimitExists() ? mChallenge.ShotsLeft() : 99;
    if (IsSnooker(mMatch.TheGameType))
        for (size_t i = 1; i < mMatch.Balls.size(); ++i)
            if (now.Balls[i])
                now.IsRedOn = mChallenge.CanHitBall(*mMatch.Balls[i]) == (PointsOf(int(i)) == 1);
    return now;
}
int StepSolver::PointsOf(int ball) const {
    const auto *snookerBall = mMatch.Balls[size_t(ball)]->Find<V2SnookerBall>();
    return snookerBall ? snookerBall->Point : 0;
}
bool StepSolver::IsOn(const Position &position, int ball) const {
    return !IsSnooker(mMatch.TheGameType) || (PointsOf(ball) == 1) == position.IsRedOn;
}

// ---- Shots to try ----

HitBallData StepSolver::Shot(Vector3 direction, double pull, Vector2 spin) const {
    const double lift = std::cos(mMatch.Cue->ElevationOverObstacles(direction) * Engine::DegreesToRadians);
    return {direction * lift, {spin, 0}, mMatch.Cue->PowerOf(pull)};
}

std::vector<HitBallData> StepSolver::PotsOf(const Position &position) const {
    struct Line {
        Vector3 Way;
        double Cost;
    };
    const TableGeometry &table = TableGeometry::Of(mMatch.TheGameType);
    std::vector<Line> lines;
    for (size_t i = 1; i < position.Balls.size(); ++i)
        for (const auto &pocket : table.Pockets()) {
            if (!position.Balls[i] || !IsOn(position, int(i))) continue;
            const Vector3 ball = *position.Balls[i], toPocket = Flat(pocket.Goal(ball) - ball);
            const Vector3 ghost = ball - Engine::Normalized(toPocket) * 2. * table.BallRadius;
            const Vector3 way = Flat(ghost - *position.Balls[0]);
            const double cut = Engine::Angle(way, toPocket);
            if (cut > 78 || Engine::Angle(toPocket, pocket.Out) > 80) continue;
            lines.push_back({Engine::Normalized(way),
                             Engine::Length(toPocket) + Engine::Length(way) / 2 + cut * cut / 40});
        }
    std::ranges::sort(lines, {}, &Line::Cost);
    if (lines.size() > 10) lines.resize(10);
    std::vector<HitBallData> shots;
    for (const Vector2 spin :
         {Vector2(0), Vector2(0, 0.4), Vector2(0, -0.5), Vector2(0.4, 0), Vector2(-0.4, 0)})
        for (const double pull : {0.3, 0.42, 0.22, 0.55})
            for (const Line &line : lines) shots.push_back(Shot(line.Way, pull, spin));
    return shots;
}

std::vector<HitBallData> StepSolver::Candidates(const Position &position) const {
    std::vector<HitBallData> shots;
    const bool hasPockets = !IsPocketless(mMatch.TheGameType);
    if (hasPockets) shots = PotsOf(position);
    // All around, in steps that are spread evenly whenever the search ends.
    constexpr double golden = 137.50776;
    const Vector2 spins[] = {{0, 0}, {0, 0.4}, {0, -0.5}, {0.45, 0}, {-0.45, 0}};
    const int sweeps = hasPockets ? 3000 : 6000;
    for (int i = 0; i < sweeps; ++i) {
        const Vector3 way = Engine::AngleAxis(std::fmod(i * golden, 360), Engine::Up) * Engine::Forward;
        shots.push_back(Shot(way, i % 3 == 0 ? 0.35 : i % 3 == 1 ? 0.45 : 0.55, spins[i / 3 % 5]));
    }
    return shots;
}

// ---- What comes of them ----

std::optional<StepSolver::Position> StepSolver::After(const Position &position, const HitBallData &shot,
                                                      ShotTrial::Care care) {
    --mTrialsLeft;
    const bool isPocketless = IsPocketless(mMatch.TheGameType);
    const bool isLast = isPocketless && position.ToDo == 1;
    int work = 100'000'000;
    mTrial.Begin(position.Balls, 0, shot, isLast ? ShotTrial::End::SecondBall : ShotTrial::End::Rest, care);
    mTrial.Run(work);
    const ShotOutcome &outcome = mTrial.Outcome();
    if (outcome.IsCueBallLost || outcome.IsBallLost) return {};
    Position after = position;
    after.Balls = outcome.Balls;
    --after.ShotsLeft;
    if (isPocketless) {
        const int needed = mMatch.TheGameType == GameType::ThreeCushion ? 3 : 0;
        if (outcome.SecondBall < 0 || outcome.Cushions < needed) return {};
        --after.ToDo;
        return after;
    }
    if (!IsSnooker(mMatch.TheGameType)) {
        after.ToDo -= int(outcome.Pocketed.size());
        if (outcome.Pocketed.empty() && after.ShotsLeft > 20) return {}; // it may, but leads nowhere
        return after.ToDo > 0 && after.ShotsLeft < 1 ? std::nullopt : std::optional(after);
    }
    if (outcome.Pocketed.empty() || outcome.FirstBall < 0 || !IsOn(position, outcome.FirstBall)) return {};
    if (!position.IsRedOn && outcome.Pocketed.size() > 1) return {};
    for (const int ball : outcome.Pocketed) {
        if (!IsOn(position, ball)) return {};
        after.ToDo -= PointsOf(ball);
        if (!position.IsRedOn)
            after.Balls[size_t(ball)] = mMatch.Balls[size_t(ball)]->Find<V2Ball>()->LandingPosition;
    }
    after.IsRedOn = !position.IsRedOn;
    return after.ToDo > 0 && after.ShotsLeft < 1 ? std::nullopt : std::optional(after);
}

bool StepSolver::CanBeWon(const Position &position) {
    if (position.ToDo <= 0) return true;
    for (const HitBallData &shot : Candidates(position)) {
        if (mTrialsLeft < 0) return false;
        const auto after = After(position, shot, ShotTrial::Care::Quick);
        if (after && after->ToDo < position.ToDo && CanBeWon(*after)) return true;
    }
    return false;
}

std::optional<HitBallData> StepSolver::NextShot() {
    constexpr int mostTrials = 60000;
    mTrialsLeft = mostTrials;
    const Position now = Now();
    for (const HitBallData &shot : Candidates(now)) {
        if (!After(now, shot, ShotTrial::Care::Quick)) continue;
        const auto after = After(now, shot, ShotTrial::Care::Exact);
        if (after && after->ToDo < now.ToDo && CanBeWon(*after)) return shot;
        if (mTrialsLeft < 0) break;
    }
    return {};
}

double StepSolver::Ease() {
    const Position now = Now();
    int tried = 0, scored = 0;
    for (double angle = 0; angle < 360; angle += 0.5)
        for (const double pull : {0.3, 0.45, 0.6}) {
            const auto after =
                After(now, Shot(Engine::AngleAxis(angle, Engine::Up) * Engine::Forward, pull, {0, 0}),
                      ShotTrial::Care::Quick);
            scored += after && after->ToDo < now.ToDo;
            ++tried;
        }
    return double(scored) / tried;
}
