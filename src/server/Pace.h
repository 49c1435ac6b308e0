#pragma once
#include <algorithm>
#include <chrono>
#include <map>
#include <string>
#include <vector>

namespace OrdovaServer {

// How often each player may do something that others hear of.
class Pace {
public:
    using Time = std::chrono::system_clock::time_point;

    bool Allows(const std::string &userId, Time now) { // and counts it
        constexpr size_t most = 10;
        constexpr std::chrono::seconds within(10);
        auto &times = mTimes[userId];
        // Some may lie ahead, of a clock that has been set back since.
        std::erase_if(times, [&](Time time) { return std::chrono::abs(now - time) >= within; });
        if (times.size() >= most) return false;
        times.push_back(now);
        return true;
    }

private:
    std::map<std::string, std::vector<Time>> mTimes; // the last ones
};

} // namespace OrdovaServer
