#pragma once
#include <cstddef>
#include <vector>

namespace Engine {

// A smooth line through key points: never beyond two neighbouring points. Outside the first and last key
// it stays constant, or repeats.
class Curve {
public:
    struct Key {
        double At, Value;
    };
    enum class Outside { Constant, Loop };

    Curve() = default; // 0 everywhere
    Curve(std::vector<Key> keys, Outside outside = Outside::Constant)
        : mKeys(std::move(keys)), mOutside(outside) {}
    double operator()(double at) const;
    const std::vector<Key> &Keys() const { return mKeys; }

private:
    double Slope(std::size_t i) const;
    double Tangent(std::size_t i) const;
    std::vector<Key> mKeys;
    Outside mOutside = Outside::Constant;
};

} // namespace Engine
