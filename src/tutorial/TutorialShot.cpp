#include "tutorial/TutorialShot.h"
#include <cmath>

namespace Ordova {

const std::vector<TutorialShot> &TutorialShot::Of(GameType type) {
    static const std::vector<TutorialShot>
        pool = {{{{0, {1.06, 2.34}}, {8, {21.3, 10.3}}}, 69.43, 0.5}},
        snooker = {{{{0, {20, 8.4}}, {1, {30, 14}}}, 61.65, 0.4},
                   {{{0, {31.5, 15}}, {16, {31.5, -15}}}, 181.5, 0.4}},
        carom = {{{{0, {0, 0.75}}, {1, {20, 4.5}}, {2, {13.5, 0}}}, 89.1, 0.1}},
        threeCushion = {{{{0, {-0.0762, -6.7116}}, {1, {2.8196, 9.9013}}, {2, {13.14, 0.18}}}, 58.72, 0.1}};
    if (type == GameType::Carom) return carom;
    if (type == GameType::ThreeCushion) return threeCushion;
    return IsSnooker(type) ? snooker : pool;
}

Engine::Vector3 TutorialShot::MeetingPlace(double radius) const {
    const double yaw = TargetAngle * Engine::DegreesToRadians;
    const Engine::Vector2 from = Balls.at(0), way(std::sin(yaw), std::cos(yaw));
    double nearest = 1e9;
    for (const auto &[id, place] : Balls) {
        const double ahead = glm::dot(place - from, way);
        const double aside = glm::length(place - from - way * ahead);
        if (id && ahead > 0 && aside < 2 * radius)
            nearest = std::min(nearest, ahead - std::sqrt(4 * radius * radius - aside * aside));
    }
    const Engine::Vector2 end = from + way * nearest;
    return {end.x, radius, end.y};
}

} // namespace Ordova
