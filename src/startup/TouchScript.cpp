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

TouchScript::TouchScript(const std::filesystem::path &path) {
    std::ifstream file(path);
    if (!file) throw UsageError("no touch file " + path.string());
    std::string line;
    for (int number = 1; std::getline(file, line); ++number) {
        std::istringstream words(line.substr(0, line.find('#')));
        Event event{};
        std::string what, phase, rest;
        if (!(words >> std::ws) || words.eof()) continue;
        words >> event.At >> what;
        if (words && what == "type")
            std::getline(words >> std::ws, event.Typed);
        else if (!(std::istringstream(what) >> event.Finger) ||
                 !(words >> phase >> event.Place.x >> event.Place.y) || words >> rest || !Phases.count(phase))
            throw UsageError(path.string() + ":" + std::to_string(number) + ": not a touch: " + line);
        else
            event.Phase = Phases.at(phase);
        mEvents.push_back(event);
    }
    if (file.bad()) throw UsageError("no touch file " + path.string()); // a folder, for one
    std::stable_sort(mEvents.begin(), mEvents.end(), [](auto &a, auto &b) { return a.At < b.At; });
}
void TouchScript::Report(double until, Engine::Input &input, const Engine::Screen &screen) {
    for (; mNext < mEvents.size() && mEvents[mNext].At <= until; ++mNext) {
        const Event &event = mEvents[mNext];
        if (!event.Typed.empty())
            input.ReportText(event.Typed);
        else
            input.ReportTouch(event.Finger, event.Phase,
                              Engine::Vector2(event.Place.x, screen.CanvasHeight() - event.Place.y) *
                                  screen.PixelsPerUnit());
    }
}
} // namespace Ordova
