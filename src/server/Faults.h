#pragma once
#include "server/Http.h"
#include <algorithm>
#include <deque>
#include <functional>
#include <optional>
#include <utility>
#include <vector>

namespace OrdovaServer {

// What can go wrong between a game and its server, on order, for tests. Each fault befalls one request: the
// next whose path begins with its own. The request is carried out all the same, unless a status answers it.
struct Fault {
    enum class Kind { Status, NoAnswer, HalfAnswer, LateAnswer };
    Kind Is = Kind::Status;
    std::string Path = "api/";
    int Status = 500;   // of HTTP
    std::string Body{}; // goes with it
    bool Lasts = false; // befalls all such requests, until Faults::End
};

class Faults {
public:
    void Order(Fault fault) { mOrdered.push_back(std::move(fault)); }
    std::optional<Fault> Next(const std::string &path) {
        const auto found =
            std::ranges::find_if(mOrdered, [&](const Fault &fault) { return path.starts_with(fault.Path); });
        if (found == mOrdered.end()) return {};
        const Fault fault = *found;
        if (!fault.Lasts) mOrdered.erase(found);
        return fault;
    }
    void End() { mOrdered.clear(); }
    // Answers that are held back until they are let go.
    void Hold(std::function<void()> answer) { mHeld.push_back(std::move(answer)); }
    void LetGo() {
        for (const auto &answer : std::exchange(mHeld, {})) answer();
    }

private:
    std::deque<Fault> mOrdered;
    std::vector<std::function<void()>> mHeld;
};

} // namespace OrdovaServer
