#pragma once
#include <cstdint>

namespace Engine {

// The one generator behind every random draw of the game. The same seed gives the same draws on every
// machine; without one, each start differs.
class Random {
public:
    static void Seed(uint64_t seed);
    static double Value(); // 0 <= x < 1
    static double Range(double from, double to);
    static int Range(int from, int below); // the upper bound is excluded; from when the range is empty
    static uint32_t Bits();

private:
    static uint64_t sState;
};

} // namespace Engine
