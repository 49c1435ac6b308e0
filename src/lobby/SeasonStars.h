#pragma once
#include "foundation/VantikBehaviour.h"
#include <functional>

namespace Ordova {
inline namespace UI {

// The row of ten stars that make a rank of the season. Earned ones fly into it one by one; with the tenth a
// new row begins. Sits on the home screen.
class SeasonStars : public VantikBehaviour {
public:
    static constexpr int InRow = 10;

    Engine::Ref<Engine::Widget> Row;     // its children are the stars
    Engine::Ref<Engine::Widget> Flights; // over the whole screen; its children are stars on their way
    std::function<void(int)> Changed;    // so many are lit now

    void Show(int lit);
    // From the middle of a widget, beginning with the row as it was. Done is called once all have arrived.
    void Fly(Engine::Widget &from, int lit, int count, std::function<void()> done);
    void OnEnable() override; // they have arrived while another screen lay over them

private:
    Engine::Routine FlyAll(Engine::Ref<Engine::Widget> from, int lit, int count);
    void FlyOne(Engine::Widget &from, int place);
    void Pulse(int lit);

    std::function<void()> mDone;
};

} // namespace UI
} // namespace Ordova
