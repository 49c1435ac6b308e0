/*
 * Reads a whole file of timed touches, typed text and key presses at construction, and plays it
 * back into the engine's input. The constructor turns each line into an event, refuses a faulty
 * one with its line number, and sorts the events by time. Report then moves a cursor through them,
 * so that an event is reported once, however often it is called.
 */
#include "startup/TouchScript.h"
#include "engine/platform/Screen.h"
#include "startup/GameOptions.h"
#include <algorithm>
#include <fstream>
#include <map>
#include <sstream>

namespace Ordova {
using Engine::TouchPhase;

static const std::map<std::string, TouchPhase> Phases{{"began", TouchPhase::Began},
                                                      {"moved", TouchPhase::Moved},
                                                      {"ended", TouchPhase::Ended},
                                                      {"cancelled", TouchPhase::Cancelled}};

// Names are looked up as written, with upper and lower case told apart. Otherwise a single digit,
// capital letter, comma or backquote counts; "z" gives nullopt, which the constructor turns into
// an error.
static std::optional<Engine::Key> FindKey(const std::string &name) {
    using enum Engine::Key;
    static const std::map<std::string, Engine::Key> names{
        {"Escape", Escape},       {"Enter", Enter},     {"Space", Space},      {"Tab", Tab},
        {"Backspace", Backspace}, {"Left", Left},       {"Right", Right},      {"Up", Up},
        {"Down", Down},           {"PageUp", PageUp},   {"Shift", Shift},      {"End", End},
        {"LeftAlt", LeftAlt},     {"Control", Control}, {"PageDown", PageDown}};
    if (const auto found = names.find(name); found != names.end()) return found->second;
    const char sign = name.size() == 1 ? name[0] : 0;
    const bool isKey =
        (sign >= '0' && sign <= '9') || (sign >= 'A' && sign <= 'Z') || sign == ',' || sign == '`';
    return isKey ? std::optional(Engine::KeyOf(sign)) : std::nullopt;
}

TouchScript::TouchScript(const std::filesystem::path &path) {
    std::ifstream file(path);
    if (!file) throw UsageError("no touch file " + path.string());
    std::string line;
    for (int number = 1; std::getline(file, line); ++number) {
        // Without a # find gives npos and the whole line stays. The cut comes before the words are
        // read, so typed text can't hold a # either.
        std::istringstream words(line.substr(0, line.find('#')));
        Event event{};
        std::string what, phase, rest;
        if (!(words >> std::ws) || words.eof()) continue;
        // When the time isn't a number, "what" stays empty and the line ends in the touch branch,
        // which throws.
        words >> event.At >> what;
        if (words && what == "type")
            std::getline(words >> std::ws, event.Typed);
        else if (words && what == "key") {
            std::string name;
            words >> name;
            event.Key = FindKey(name);
            // Without a further word both flags keep their default, true: a full press. "down"
            // leaves only GoesDown, "up" only GoesUp, and another word leaves neither, which the
            // next check refuses.
            if (words >> phase) event.GoesDown = phase == "down", event.GoesUp = phase == "up";
            if (!event.Key || words >> rest || !(event.GoesDown || event.GoesUp))
                throw UsageError(path.string() + ":" + std::to_string(number) + ": not a key: " + line);
        } else if (!(std::istringstream(what) >> event.Finger) ||
                   !(words >> phase >> event.Place.x >> event.Place.y) || words >> rest ||
                   !Phases.count(phase))
            throw UsageError(path.string() + ":" + std::to_string(number) + ": not a touch: " + line);
        else
            event.Phase = Phases.at(phase);
        mEvents.push_back(event);
    }
    if (file.bad()) throw UsageError("no touch file " + path.string()); // a folder, for one
    // Stable, so that events of the same time keep their order in the file, such as "began" before
    // "ended".
    std::stable_sort(mEvents.begin(), mEvents.end(), [](auto &a, auto &b) { return a.At < b.At; });
}
// Reports what is due up to and including "until", several events in one call if need be. The file
// counts y downwards and the input upwards: with a canvas 1080 high and 0.5 pixels per unit, (960,
// 100) becomes (480, 490).
void TouchScript::Report(double until, Engine::Input &input, const Engine::Screen &screen) {
    for (; mNext < mEvents.size() && mEvents[mNext].At <= until; ++mNext) {
        const Event &event = mEvents[mNext];
        if (!event.Typed.empty())
            input.ReportText(event.Typed);
        else if (event.Key) {
            if (event.GoesDown) input.ReportKey(*event.Key, true);
            if (event.GoesUp) input.ReportKey(*event.Key, false);
        } else
            input.ReportTouch(event.Finger, event.Phase,
                              Engine::Vector2(event.Place.x, screen.CanvasHeight() - event.Place.y) *
                                  screen.PixelsPerUnit());
    }
}
} // namespace Ordova
