#include "table/CushionResponse.h"
#include "engine/math/Portable.h"

namespace Ordova {
using Engine::Vector3;
namespace {
double Sign(double x) {
    return x >= 0 ? 1 : -1;
}
double Size(Vector3 v) {
    return std::sqrt(glm::dot(v, v));
}
Vector3 TurnAboutUp(Vector3 v, double degrees) {
    const double c = Engine::Portable::Cos(degrees), s = Engine::Portable::Sin(degrees);
    return {v.x * c + v.z * s, v.y, v.z * c - v.x * s};
}
// Spin that keeps pushing the ball into the cushion, or pulls it away. 1 is natural roll.
double RollAcross(double naturalRoll, double ratio, double spin, double speed, double radius) {
    if (ratio > 1.5 && ratio <= 2.5) return naturalRoll * (2.5 - ratio);
    if (ratio <= 2.5) return naturalRoll;
    return Sign(spin) * std::min(std::abs(spin), 2 * (std::abs(spin) - 2.5 * std::abs(speed) / radius));
}
} // namespace

void CushionResponse::Rebound(const Engine::WallImpact &impact, Vector3 &velocity, Vector3 &spin) const {
    const auto &[normal, V, W, R, grounded] = impact;
    const auto slanted = [](double x) { return std::abs(x) > 0.005 && std::abs(x) < 0.995; };
    if (!Curves || !grounded || slanted(normal.x) || slanted(normal.z)) return;
    const Vector3 n = Engine::Normalized({normal.x, 0, normal.z}), v{V.x, 0, V.z};
    const double speed = Size({velocity.x, 0, velocity.z}), into = -glm::dot(v, n);
    const double along = std::abs(v.x * n.z - v.z * n.x);
    if (into < 1e-6 || speed == 0) return;

    const Vector3 reflected = v + n * (2 * into);
    const double angle = Engine::Portable::Acos(into / Size(v));
    const double side = Sign(reflected.x * -v.z + reflected.z * v.x); // to which the ball leaves
    const bool running = Sign(W.y) == side;

    // How much it rolls: 1 is natural roll.
    const double rollZ = std::abs(W.z) > 0.1 ? std::abs(R * W.z / V.x) : 0;
    const double rollX = std::abs(W.x) > 0.1 ? std::abs(R * W.x / V.z) : 0;
    const double roll =
        Engine::Clamp01(std::abs(W.x) > 0.1 && rollZ != 0 ? (rollZ + rollX) / 2 : rollZ + rollX);

    const double effect = Engine::Clamp01(std::abs(W.y) / Size(V) / Curves->VelocitySpinRatio(Size(V)));
    const double bend =
        effect * (running ? Curves->StraightSpinBounceAngles(angle) * LossToAngleMultiplier
                          : Curves->CounterSpinBounceAngles(angle) * LossToAngleMultiplierBackward);
    Vector3 out =
        TurnAboutUp(reflected, side * (Curves->NoSpinBounceAngles(angle) + bend)) * (speed / Size(v));
    if (const double away = glm::dot(out, n); away < LeastRebound * speed) { // never back into the cushion
        const Vector3 beside = out - n * away;
        out = beside * (speed * std::sqrt(1 - LeastRebound * LeastRebound) / Size(beside)) +
              n * (LeastRebound * speed);
    }

    const double lost =
        running ? Curves->StraightSpinLossRatio(angle / 90) : Curves->CounterSpinLossRatio(angle / 90);
    Vector3 w{out.z / R, 0, -out.x / R}; // natural roll for the new way
    w.y = W.y - Engine::Lerp(0.75, 1, roll) * W.y * spinLoseMultiplier * lost +
          side * along * (0.7 + 0.5 * roll) * Curves->SpinChangeByAngle(angle);

    const double ratioX = std::abs(V.x) > 0.01 && std::abs(W.z) > 0.01 ? R * -W.z / V.x : 0;
    const double ratioZ = std::abs(V.z) > 0.01 && std::abs(W.x) > 0.01 ? R * W.x / V.z : 0;
    const auto skid = [&](double &naturalRoll, double ratio, double rollBefore, double across) {
        if (std::abs(ratio) > 1.2)
            naturalRoll = rollBefore * (1 - Curves->HorizontalRollingSkid(std::abs(across) / 100));
    };
    if (std::abs(n.z) > std::abs(n.x)) { // a cushion along x
        w.x = RollAcross(w.x, ratioZ, W.x, V.z, R);
        skid(w.z, ratioX, W.z, W.x);
    } else {
        w.z = RollAcross(w.z, ratioX, W.z, V.x, R);
        skid(w.x, ratioZ, W.x, W.z);
    }

    const auto energy = [&](Vector3 speeds, Vector3 spins) {
        return 0.5 * glm::dot(speeds, speeds) + 0.2 * R * R * glm::dot(spins, spins);
    };
    const double before = energy(V, W), after = energy(out, w);
    const double kept = after > before ? std::sqrt(before / after) : 1; // a cushion gives no energy
    velocity = out * kept;
    spin = w * kept;
}
} // namespace Ordova
