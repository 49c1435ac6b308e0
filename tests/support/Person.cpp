#include "support/Person.h"
#include "engine/ui/Widget.h"
using namespace Engine;

Vector2 Person::Middle(const Widget &widget) {
    return widget.ToScreen({widget.Bounds().Width / 2, widget.Bounds().Height / 2});
}
bool Person::IsFree(Vector2 pixel) const {
    const auto &screen = Game.World().Get<Screen>();
    return pixel.x > 0 && pixel.y > 0 && pixel.x < screen.Width() && pixel.y < screen.Height() &&
           !Game.World().Get<Interface>().WidgetAt(pixel);
}
bool Person::CanPress(const Widget &widget) const {
    auto &interface = Game.World().Get<Interface>();
    interface.Layout();
    if (!widget.Object().Active() || !widget.InteractableInGroups() || widget.AlphaInGroups() <= 0)
        return false;
    for (const Widget *under = interface.WidgetAt(Middle(widget)); under; under = under->Parent())
        if (under == &widget) return true;
    return false;
}

void Person::Touch(TouchPhase phase, Vector2 pixel, int finger) {
    constexpr double Pause = 0.3; // seconds: two quick taps are a double tap
    if (phase == TouchPhase::Began) Wait(Pause);
    Game.World().Get<Input>().ReportTouch(finger, phase, glm::round(pixel));
    Wait(1 / 60.);
}
void Person::Tap(Vector2 pixel) {
    Touch(TouchPhase::Began, pixel);
    Wait(0.05);
    Touch(TouchPhase::Ended, pixel);
}
// Popups rise into their place: whoever aims at a moving button misses it.
void Person::WaitUntilStill(const Widget &widget) {
    Vector2 before;
    int frames = 60;
    do {
        before = Middle(widget);
        Wait(1 / 60.);
        Game.World().Get<Interface>().Layout();
    } while (Middle(widget) != before && --frames);
}
void Person::Tap(const Widget &widget) {
    EXPECT_TRUE(CanPress(widget)) << widget.Object().Name;
    WaitUntilStill(widget);
    Tap(Middle(widget));
}
void Person::Drag(Vector2 from, Vector2 to, int frames) {
    Touch(TouchPhase::Began, from);
    for (int i = 1; i <= frames; ++i) Touch(TouchPhase::Moved, from + (to - from) * (double(i) / frames));
    Touch(TouchPhase::Ended, to);
}
