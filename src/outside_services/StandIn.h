#pragma once
#include <algorithm>
#include <string>
#include <vector>

namespace Ordova {

// What all stand-ins for outside services have: tests tell them to refuse, and read what they were asked for.
class StandIn {
public:
    bool Refuses = false;
    std::vector<std::string> Asked; // the last ones

protected:
    void Note(std::string what) {
        constexpr size_t kept = 100;
        if (Asked.size() == kept) Asked.erase(Asked.begin());
        Asked.push_back(std::move(what));
    }
};

} // namespace Ordova
