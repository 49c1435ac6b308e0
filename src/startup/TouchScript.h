#pragma once
#include "engine/input/Input.h"
#include <filesystem>
#include <optional>
#include <string>
#include <vector>

namespace Engine {
class Screen;
}
namespace Ordova {

// Fingers and keys that follow a file, for pictures and tests. A line of it: seconds since the start, finger,
// began, moved, ended or cancelled, then x and y in units of the canvas from its upper left corner.
//
//     1.25 0 began 960 540
//     1.5 type A name
//     1.75 key Z
//     2 key W down
//
// The second kind writes what follows into the text field that has the keys. The third presses a key, for a
// moment, or from "down" to "up": a letter, a digit, a sign, or such names as Escape and LeftAlt.
// Empty lines, and what follows a #, don't count.
class TouchScript {
public:
    TouchScript() = default;
    explicit TouchScript(const std::filesystem::path &file); // throws UsageError with the faulty line
    void Report(double until, Engine::Input &input, const Engine::Screen &screen);

private:
    struct Event {
        double At;
        int Finger;
        Engine::TouchPhase Phase;
        Engine::Vector2 Place;
        std::string Typed;              // in place of a touch
        std::optional<Engine::Key> Key; // likewise
        bool GoesDown = true, GoesUp = true;
    };
    std::vector<Event> mEvents; // in order of time
    size_t mNext = 0;
};

} // namespace Ordova
