#include "lobby/SeasonStars.h"
#include "engine/core/World.h"
#include "engine/ui/Tween.h"
#include "engine/ui/Widget.h"
#include <cmath>

namespace Ordova {
inline namespace UI {

static constexpr double FlightSeconds = 0.6, BetweenFlights = 0.3, PulseSeconds = 0.25, BetweenPulses = 0.05;

void SeasonStars::Show(int lit) {
    int i = 0;
    for (Engine::SceneObject *star : Row->Object().Children()) star->Find<Engine::Widget>()->On = i++ < lit;
    if (Changed) Changed(lit);
}

void SeasonStars::Fly(Engine::Widget &from, int lit, int count, std::function<void()> done) {
    Show(lit);
    mDone = std::move(done);
    Start(FlyAll(from, lit, count));
}

void SeasonStars::OnEnable() {
    if (mDone) std::exchange(mDone, nullptr)();
}

Engine::Routine SeasonStars::FlyAll(Engine::Ref<Engine::Widget> from, int lit, int count) {
    for (int i = 0; i < count && from; ++i) {
        FlyOne(*from, (lit + i) % InRow);
        co_await Engine::Seconds(BetweenFlights);
    }
    if (count) co_await Engine::Seconds(FlightSeconds - BetweenFlights);
    const int now = (lit + count) % InRow;
    Show(now);
    Pulse(now);
    co_await Engine::Seconds(PulseSeconds + now * BetweenPulses);
    if (mDone) std::exchange(mDone, nullptr)();
}

void SeasonStars::FlyOne(Engine::Widget &from, int place) {
    auto &star = *Flights->Object().Children()[size_t(place)]->Find<Engine::Widget>();
    const auto middle = [this](const Engine::Widget &widget) {
        const Engine::Rect on = widget.ScreenRect();
        return Flights->ToInside({on.X + on.Width / 2, on.Y + on.Height / 2});
    };
    const Engine::Vector2 begin = middle(from),
                          end = middle(*Row->Object().Children()[size_t(place)]->Find<Engine::Widget>());
    star.Object().SetActive(true);
    star.On = true;
    Engine::Tween::Run(
        *this, FlightSeconds,
        [&star, begin, end](double t) {
            constexpr double height = 120; // of its curve, in canvas units
            const Engine::Vector2 at = begin + (end - begin) * t;
            const Engine::Vector2 half(star.Bounds().Width / 2, star.Bounds().Height / 2);
            star.Place.X = float(at.x - half.x);
            star.Place.Y = float(at.y - half.y - height * std::sin(t * Engine::Pi));
        },
        [this, &star, place] {
            star.Object().SetActive(false);
            Show((place + 1) % InRow);
        },
        Engine::Ease::InOut);
}

void SeasonStars::Pulse(int lit) {
    for (int i = 0; i < lit; ++i) {
        Engine::Transform &star = Row->Object().Children()[size_t(i)]->Transform;
        After(i * BetweenPulses, [this, &star] {
            Engine::Tween::Run(*this, PulseSeconds, [&star](double t) {
                constexpr double swell = 0.4;
                star.LocalScale = Engine::Vector3(1 + swell * std::sin(t * Engine::Pi));
            });
        });
    }
}

} // namespace UI
} // namespace Ordova
