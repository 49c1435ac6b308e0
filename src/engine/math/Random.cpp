#include "engine/math/Random.h"
#include <random>

namespace Engine {
uint64_t Random::sState = (uint64_t(std::random_device{}()) << 32) | std::random_device{}();

void Random::Seed(uint64_t seed) {
    sState = seed;
}
uint32_t Random::Bits() { // splitmix64, upper half
    uint64_t z = sState += 0x9e3779b97f4a7c15;
    z = (z ^ (z >> 30)) * 0xbf58476d1ce4e5b9;
    z = (z ^ (z >> 27)) * 0x94d049bb133111eb;
    return uint32_t((z ^ (z >> 31)) >> 32);
}
double Random::Value() {
    return Bits() / 4294967296.0;
}
double Random::Range(double from, double to) {
    return from + (to - from) * Value();
}
int Random::Range(int from, int below) {
    return below > from ? int(from + int64_t(uint64_t(Bits()) * uint64_t(int64_t(below) - from) >> 32))
                        : from;
}
} // namespace Engine
