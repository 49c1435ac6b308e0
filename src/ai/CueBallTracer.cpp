/*
 * Follows the cue ball in short straight pieces until it is slow, meets a second ball or breaks a
 * limit. Trace turns the stroke into velocity and spin; NextPiece then picks how long the motion
 * may count as straight, After gives the ball's state at the end of that time, and Meet finds the
 * first thing in between. A bounce changes velocity or spin before the next piece starts. Traces
 * share only the table's data and the cushion response, which are set once in the constructor.
 */
#include "ai/CueBallTracer.h"

namespace Ordova {
using Engine::Sphere;
using Engine::Vector3;
constexpr double SlidingPiece = 0.04, RollingPiece = 0.25; // seconds
constexpr double LeastSpeed = 3;                           // units a second; the brakes catch what is slower
constexpr double LeastSlip = 0.05;                         // units a second; below that it rolls

// Of its lowest point over the cloth.
static Vector3 Slip(const Sphere &ball) {
    // The velocity of the middle plus what the spin adds at the cloth. It is zero when the ball
    // rolls; side spin doesn't enter, as it turns about the upright axis.
    return {ball.Velocity.x + ball.Radius * ball.AngularVelocity.z, 0,
            ball.Velocity.z - ball.Radius * ball.AngularVelocity.x};
}

CueBallTracer::CueBallTracer(GameType game) : mData(TableData::Of(game)), mRadius(mData.Geometry.BallRadius) {
    mCushions.Curves = &mData.Curves;
    mCushions.spinLoseMultiplier = mData.Feel.SpinLoseMultiplier;
}

CueBallTracer::Path CueBallTracer::Trace(const BallPlaces &balls, int cueBall,
                                         const OrdovaNetwork::HitBallData &shot, const Limits &limits) const {
    const auto [force, torque] = CueStroke().Of(shot, mRadius);
    Sphere ball;
    // The cue ball has to be on the table: its place is read without a check.
    ball.Position = *balls[cueBall];
    ball.Radius = mRadius;
    ball.AddImpulse({force.x, 0, force.z});
    ball.AddTorqueImpulse(torque);

    Path path;
    while (Engine::Length(ball.Velocity) > LeastSpeed) {
        const double time = NextPiece(ball);
        const Sphere end = After(ball, time);
        const Vector3 way = end.Position - ball.Position;
        const Meeting meeting = Meet(balls, cueBall, path.FirstBall, ball.Position, way);
        if (meeting.Normal == Vector3(0)) {
            ball = end;
            continue;
        }
        // The ball slows down within a piece, so After would put it slightly elsewhere for this
        // share of the time. The place on the straight way is the one at which it touches.
        const Vector3 place = ball.Position + way * meeting.Share;
        ball = After(ball, time * meeting.Share);
        ball.Position = place;
        if (path.FirstBall < 0 && path.Cushions == 0) path.FirstEnd = place;
        if (meeting.Ball < 0) {
            // Counted before the check: with a limit of 3, the fourth cushion ends the trace and
            // Cushions is then 4.
            if (++path.Cushions > limits.MostCushions) break;
            BounceOffCushion(ball, meeting.Normal);
        } else {
            const double contact = Engine::Angle(-ball.Velocity, meeting.Normal);
            if (path.FirstBall >= 0) {
                path.SecondBall = meeting.Ball;
                // A contact of 30 degrees gives half a diameter, a full one 0.
                path.Aside = 2 * mRadius * std::sin(contact * Engine::DegreesToRadians);
                break;
            }
            path.FirstBall = meeting.Ball;
            path.CushionsBefore = path.Cushions;
            // FirstBall stays set, so the caller can tell a contact out of range from meeting
            // nothing.
            if (contact < limits.Fullest || contact > limits.Thinnest) break;
            BounceOffBall(ball, meeting.Normal);
        }
        path.LastPlace = ball.Position;
        path.LastWay = ball.Velocity;
    }
    return path;
}

// Friction takes slip away 3.5 times as fast as it changes the speed, hence the 2/7. The last
// sliding piece ends just where rolling begins; a longer one would turn the slip round.
double CueBallTracer::NextPiece(const Sphere &ball) const {
    const double slipping = Engine::Length(Slip(ball));
    if (slipping < LeastSlip) return RollingPiece;
    return std::min(SlidingPiece, slipping * 2 / 7 / (mData.Feel.SlidingFriction * mData.Feel.Gravity));
}

Sphere CueBallTracer::After(const Sphere &ball, double seconds) const {
    const TableFeel &feel = mData.Feel;
    const Vector3 slip = Slip(ball);
    const double slipping = Engine::Length(slip), speed = Engine::Length(ball.Velocity);
    Sphere end = ball;
    if (slipping < LeastSlip) { // it rolls
        const double drag = feel.Drag * 5 / 7 + feel.AngularDrag * 2 / 7;
        const double left = std::exp(-drag * seconds);
        // Drag and steady friction together: the exact solution for slowing at drag times speed
        // plus a constant. The limit at 0 below keeps the ball from rolling backwards.
        const double braked = feel.RollingFriction * feel.Gravity / drag * (1 - left);
        end.Velocity *= std::max(0., left - braked / speed);
        end.AngularVelocity = {end.Velocity.z / mRadius, 0, -end.Velocity.x / mRadius};
    } else {
        const Vector3 pull = slip * (-feel.SlidingFriction * feel.Gravity * seconds / slipping);
        end.Velocity = ball.Velocity * (1 - feel.Drag * seconds) + pull;
        // A solid ball gains 2.5 / radius of spin for each unit of speed that friction at the
        // cloth changes.
        end.AngularVelocity = ball.AngularVelocity * (1 - feel.AngularDrag * seconds) +
                              Vector3(-pull.z, 0, pull.x) * (2.5 / mRadius);
    }
    const double side = ball.AngularVelocity.y, // slowed by the cloth, where it turns on the spot
        pivot = 2.5 * feel.PivotFriction * feel.Gravity * seconds / mRadius;
    // Replaces the side spin from above; it fades to 0 but doesn't change direction.
    end.AngularVelocity.y =
        std::copysign(std::max(0., std::abs(side) * std::exp(-feel.AngularDrag * seconds) - pivot), side);
    end.Position += (ball.Velocity + end.Velocity) * (seconds / 2);
    return end;
}

CueBallTracer::Meeting CueBallTracer::Meet(const BallPlaces &balls, int cueBall, int met, Vector3 from,
                                           Vector3 way) const {
    Meeting first;
    const auto cushion = [&](double place, double step, double half, Vector3 axis) {
        // From 10 with a step of 4 towards a limit of 12, the share is 0.5. A step of 0 is dropped
        // in the next line.
        const double side = step < 0 ? -1 : 1, share = (side * half - place) / step;
        if (step != 0 && share < first.Share) first = {std::max(0., share), -1, axis * -side};
    };
    cushion(from.x, way.x, mData.Geometry.Length / 2 - mRadius, {1, 0, 0});
    cushion(from.z, way.z, mData.Geometry.Width / 2 - mRadius, {0, 0, 1});
    const double length = Engine::LengthSquared(way);
    for (int i = 0; i < int(balls.size()); ++i) {
        // The ball already met is left out, as the cue ball still touches it when it sets off
        // again.
        if (i == cueBall || i == met || !balls[i]) continue;
        const Vector3 off = *balls[i] - from;
        const double along = dot(off, way) / length;
        const double gap = 4 * mRadius * mRadius - Engine::LengthSquared(off - way * along);
        if (along <= 0 || gap <= 0) continue;
        // Back from the nearest point to where the middles are a diameter apart. Radius 1, way 4,
        // ball 5 straight ahead: 1.25 - 0.5 = 0.75, so it stops after 3 units, 2 short of the
        // ball's middle.
        const double share = along - std::sqrt(gap / length);
        if (share < first.Share) first = {std::max(0., share), i, Engine::Normalized(way * share - off)};
    }
    return first;
}

void CueBallTracer::BounceOffCushion(Sphere &ball, Vector3 normal) const {
    // Taken before the bounce, because Rebound needs the motion with which the ball arrived.
    const Engine::WallImpact impact{normal, ball.Velocity, ball.AngularVelocity, mRadius, true};
    Engine::SphereSolver::Bounce(ball, normal, -dot(ball.Velocity, normal), mData.Feel.CushionRestitution,
                                 mData.Feel.CushionFriction);
    ball.Velocity.y = 0;
    mCushions.Rebound(impact, ball.Velocity, ball.AngularVelocity);
}

void CueBallTracer::BounceOffBall(Sphere &ball, Vector3 normal) const {
    // Equal masses, the other one at rest: with a restitution of 0.9, 0.05 of the speed along the
    // normal is left. Spin is kept and bends the way afterwards.
    ball.Velocity -= normal * (dot(ball.Velocity, normal) * (1 + mData.Feel.BallRestitution) / 2);
}

} // namespace Ordova
