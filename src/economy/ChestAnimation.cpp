#include "economy/ChestAnimation.h"
#include "engine/core/World.h"
#include "engine/ui/Image.h"
#include "engine/ui/LayoutLibrary.h"
#include "engine/ui/Tween.h"
#include <cmath>

namespace Ordova {

void ChestAnimation::Shake(Engine::Component &owner, Engine::Image &chest, std::function<void()> done) {
    constexpr double seconds = 0.7, swings = 5, degrees = 4;
    Engine::Transform &place = chest.Object().Transform;
    Engine::Tween::Run(
        owner, seconds,
        [&place](double t) {
            place.LocalRotation =
                Engine::FromEuler({0, 0, degrees * t * std::sin(2 * Engine::Pi * swings * t)});
        },
        [&place, done = std::move(done)] {
            place.LocalRotation = Engine::NoRotation;
            done();
        });
}

void ChestAnimation::Open(Engine::Component &owner, Engine::Image &chest, const std::string &imageName) {
    constexpr double seconds = 0.35;
    chest.Picture = owner.World().Get<Engine::LayoutLibrary>().Pictures.Read("chests/" + imageName + ".png");
    Engine::Tween::Run(
        owner, seconds,
        [&place = chest.Object().Transform](double t) { place.LocalScale = Engine::Vector3(0.9 + 0.1 * t); },
        {}, Engine::Ease::Back);
}

} // namespace Ordova
