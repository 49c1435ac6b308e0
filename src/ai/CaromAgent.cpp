/*
 * Looks for a carom shot, from the plainest kind to the most artful. CategorizePosition orders the
 * two other balls, then tries a direct way from ball to ball, a way over one cushion, and last a
 * shot with spin; the first one that TakeIfTrue accepts ends the search. The scans trace many
 * contacts and report their work with HasWorked in between. The cushion scan also leaves its
 * nearest miss in mBackup, from which the snake shot is made, so it has to run before that.
 */
#include "ai/CaromAgent.h"
#include "engine/math/Random.h"
#include "foundation/Extensions.h"
#include "match/V2VantikGameManager.h"
#include "table/TableGeometry.h"
#include <utility>

namespace Ordova {
using Engine::Random;
using Engine::Vector2;
using Engine::Vector3;

// Angles in degrees, lengths in units, powers in steps of 1/32 of the cue's full power.
constexpr double SimpleTriangleMinAngle = 115, SimpleTriangleMaxAngle = 165; // at the near ball
constexpr double ScanStep = 0.25, SimpleTriangleScanAngle = 90;
constexpr double RailReflectScanSweepAngle = 60, RailReflectScanIgnoreAngle = 20;
constexpr double SpinOverSnake = 2. / 3; // chance that the spin shot is tried first
constexpr double SpinShotAside = 1.5;    // how far beside the ball's middle it aims, in small steps
constexpr double SpinShotSpinRawVectorMultiplierY = 1.2, MostSpin = 0.8;
constexpr double SnakeShotSpinLeast = 0.1, SnakeShotSpinMost = 0.6, SnakeShotWidestMiss = 25;

struct PowerByDistance {
    double Nearest, Farthest, Least, Most;
    double operator()(double distance) const {
        // Linear between the two ends: for SimpleTrianglePower, 15.5 units lie halfway from 6 to
        // 25 and give 17 steps.
        return Engine::Lerp(Least, Most, Engine::InverseLerp(Nearest, Farthest, distance));
    }
};
constexpr PowerByDistance SimpleTrianglePower{6, 25, 14, 20}, RailReflectPower{6, 30, 16, 22},
    SpinShotPower{20, 80, 17, 22}, SnakeShotPower{20, 60, 16, 22};

// ---- The search ----

Engine::RoutineOf<bool> CaromAgent::CategorizePosition() {
    // A near miss from an earlier position must not become a snake shot in this one.
    mBackup = {};
    const BallSet on = BallsOn();
    // The three indices add up to 3, so the last ball is what remains: with cue ball 1, first is 0
    // and second is 2.
    int first = mCueBallIndex == 0 ? 1 : 0, second = 3 - mCueBallIndex - first;
    const auto distance = [this](int ball) { return Engine::Length(*Seen()[ball] - CueBallPlace()); };
    const bool isBreak = !on[first]; // which has to meet the red first, far as it is
    if (isBreak || distance(second) < distance(first)) std::swap(first, second);

    // The angle at the first ball, between the ways to the cue ball and to the second ball; 180
    // would mean all three in one line.
    const double corner = Engine::Angle(CueBallPlace() - *Seen()[first], *Seen()[second] - *Seen()[first]);
    // Set before each kind is tried, because GenerateNoiseMovement later chooses its moves by it.
    mTableState = CaromTableState::SimpleTriangle;
    if (corner >= SimpleTriangleMinAngle && corner <= SimpleTriangleMaxAngle) {
        const bool found = co_await SimpleTriangleScan(first, second);
        if (found) co_return true;
    }
    mTableState = CaromTableState::ReflectionShot;
    // Either ball may be met first here, if the rules let it. Both scans share mBackup, so the
    // nearer miss of the two remains.
    for (const auto &[from, to] : {std::pair(first, second), std::pair(second, first)}) {
        if (!on[from]) continue;
        const bool found = co_await ReflectionShotScan(from, to);
        if (found) co_return true;
    }
    const bool spinFirst = Random::Value() < SpinOverSnake;
    for (const bool spins : {spinFirst, !spinFirst}) {
        // 360 stands for no near miss: angles between two ways reach at most 180, so one that was
        // found is always smaller.
        if (!spins && mBackup.AngleDifference == 360) continue;
        mTableState = spins ? CaromTableState::SpinShot : CaromTableState::SnakeShot;
        mSecondaryTargetBall = spins ? second : mBackup.Second;
        const bool found = co_await TakeIfTrue(spins ? GetSpinShot(first, second) : GetSnakeShot());
        if (found) co_return true;
    }
    co_return false;
}

// The fullest on the second ball first.
Engine::RoutineOf<bool> CaromAgent::SimpleTriangleScan(int first, int second) {
    mSecondaryTargetBall = second;
    const double side = CueRotationSign(first, second),
                 power = SimpleTrianglePower(Engine::Length(*Seen()[first] - CueBallPlace()));
    std::vector<ShotCandidate> candidates;
    for (double contact = 0; contact < SimpleTriangleScanAngle; contact += ScanStep) {
        // The contact is turned from the line back to the cue ball, so the minus brings it to the
        // side where the second ball lies.
        const AgentShotStats shot = GetContact(first, -side * contact, power);
        const CueBallTracer::Path path = Trace(shot, {.MostCushions = 0});
        if (path.FirstBall == first && path.SecondBall == second) candidates.push_back({shot, path.Aside});
        // The comparison with 0 is exact because multiples of 0.25 have no rounding error in
        // binary. A step such as 0.1 would miss most of these pauses.
        if (std::fmod(contact, TracesAtOnce * ScanStep) == 0) co_await HasWorked(TracesAtOnce * WorkOfTrace);
    }
    const bool found = co_await TakeIfTrue(candidates);
    co_return found;
}

Engine::RoutineOf<bool> CaromAgent::ReflectionShotScan(int first, int second) {
    mSecondaryTargetBall = second;
    const double power = RailReflectPower(Engine::Length(*Seen()[first] - CueBallPlace())),
                 radius = TableGeometry::Of(Match().TheGameType).BallRadius;
    for (double contact = RailReflectScanSweepAngle; contact > -RailReflectScanSweepAngle;
         contact -= ScanStep) {
        // Stands before the lines that skip a contact, so that the pauses also come where nothing
        // is traced or nothing fits.
        if (std::fmod(contact, TracesAtOnce * ScanStep) == 0) co_await HasWorked(TracesAtOnce * WorkOfTrace);
        if (std::abs(contact) < RailReflectScanIgnoreAngle) continue;
        const AgentShotStats shot = GetContact(first, -contact, power);
        const CueBallTracer::Path path = Trace(shot, {.MostCushions = 1});
        if (path.FirstBall != first || path.CushionsBefore > 0) continue;
        if (path.SecondBall == second && path.Aside < radius) { // a thinner one is too uncertain
            // Taken at once, unlike in the triangle scan: the first contact that holds wins,
            // beginning with the thin ones at 60 degrees.
            const bool found = co_await TakeIfTrue(shot);
            if (found) co_return true;
        }
        const double off = Engine::Angle(path.LastWay, *Seen()[second] - path.LastPlace);
        // Only a way that met no second ball can be a near miss. Its last direction and place are
        // kept, as the snake shot needs them to tell to which side it went wrong.
        if (path.SecondBall < 0 && off < mBackup.AngleDifference)
            mBackup = {off, shot, first, second, path.LastWay, path.LastPlace};
    }
    co_return false;
}

// ---- The shots ----

AgentShotStats CaromAgent::GetContact(int first, double contact, double power) const {
    const Vector3 ball = *Seen()[first], back = Engine::Normalized(CueBallPlace() - ball);
    AgentShotStats shot;
    // The cue ball's centre at the touch lies two radii from the ball's centre. A contact of 0 is
    // a full hit.
    shot.CueTarget = ball + TransformExtensions::RotateYDegree(back, contact) * 2. *
                                TableGeometry::Of(Match().TheGameType).BallRadius;
    shot.Power = PowerOf(power);
    shot.IsToScore = true;
    SetMiss(shot, first);
    return shot;
}

// Nearly full, with the spin that points from there to the second ball.
AgentShotStats CaromAgent::GetSpinShot(int first, int second) const {
    const Vector3 ball = *Seen()[first], place = CueBallPlace();
    const double apart = 2 * TableGeometry::Of(Match().TheGameType).BallRadius,
                 aside = SpinShotAside * 2 * std::atan2(apart, Engine::Length(ball - place));
    const Vector3 way = Engine::Normalized(ball - place),
                  aim = TransformExtensions::RotateYDegree(way, CueRotationSign(first, second) * aside);
    // Where the cue ball's centre would be at a full hit; the spin is reckoned from here.
    const Vector3 contact = ball - way * apart, onwards = *Seen()[second] - contact;
    AgentShotStats shot;
    shot.CueTarget = place + aim * Engine::Length(contact - place);
    shot.Power = PowerOf(SpinShotPower(Engine::Length(contact - place) + Engine::Length(onwards)));
    // The way onwards, split into the parts across and along the aim. These are lengths in units,
    // so the cap below usually sets the size: 30 across and 40 along give (30, 48), which becomes
    // about (0.42, 0.68).
    shot.Spin = {dot(onwards, Vector3(aim.z, 0, -aim.x)),
                 SpinShotSpinRawVectorMultiplierY * dot(onwards, aim)};
    if (const double size = glm::length(shot.Spin); size > MostSpin) shot.Spin *= MostSpin / size;
    shot.IsToScore = true;
    SetMiss(shot, first);
    return shot;
}

AgentShotStats CaromAgent::GetSnakeShot() const {
    // The copy keeps the target and miss data of the traced contact; only spin and power change.
    AgentShotStats shot = mBackup.Shot;
    const Vector3 second = *Seen()[mBackup.Second];
    const double off =
        Engine::SignedAngle(mBackup.ReflectionDirection, second - mBackup.ReflectionPoint, Engine::Up);
    // The side of the spin depends on the side of the miss, its strength on the angle: 5 degrees
    // off are a fifth of 25 and give 0.2.
    shot.Spin.x = (off < 0 ? 1 : -1) *
                  Engine::Lerp(SnakeShotSpinLeast, SnakeShotSpinMost,
                               Engine::InverseLerp(0, SnakeShotWidestMiss, mBackup.AngleDifference));
    shot.Power = PowerOf(SnakeShotPower(Engine::Length(shot.CueTarget - CueBallPlace()) +
                                        Engine::Length(second - shot.CueTarget)));
    return shot;
}

double CaromAgent::CueRotationSign(int first, int second) const {
    const Vector3 place = CueBallPlace();
    // Seen from the cue ball, and with the same sense of turning as RotateYDegree, on which both
    // callers rely. Balls exactly in line give -1.
    return Engine::SignedAngle(*Seen()[first] - place, *Seen()[second] - place, Engine::Up) > 0 ? 1 : -1;
}

void CaromAgent::SetMiss(AgentShotStats &shot, int firstBall) const {
    const BallPlaces balls = Balls();
    const int other = 3 - mCueBallIndex - firstBall;
    shot.DegreePos = *balls[firstBall];
    shot.MissDistance = Engine::Length(*balls[other] - *balls[firstBall]);
}

// ---- What it shows ----

double CaromAgent::GetActionTime() const {
    return Random::Range(0.7, 2.);
}
std::vector<AgentNoiseMove> CaromAgent::GenerateNoiseMovement() const {
    // Depends on the state that the last search left, so CategorizePosition has to come first.
    return PocketlessAgentBehaviour::GenerateCaromNoiseMovement(mTableState);
}

// ---- For the other trial ----

std::span<const PocketlessAgent::Stroke> CaromAgent::Strokes() const {
    static constexpr double follow = 0.5, draw = -0.6;
    // Static, because the returned span only points to these strokes.
    static const Stroke strokes[] = {{9}, {16}, {16, {0, draw}}, {16, {0, follow}}, {22}};
    return strokes;
}

double CaromAgent::PositionValue(const BallPlaces &balls) const {
    constexpr double weight = 0.4, far = 40; // units
    const int first = mCueBallIndex == 0 ? 1 : 0, second = 3 - mCueBallIndex - first;
    // Prefers the other two balls close together: 10 units apart are worth 0.3, and 40 or more
    // nothing.
    return weight * (1 - Engine::Clamp01(Engine::Length(*balls[first] - *balls[second]) / far));
}

} // namespace Ordova
