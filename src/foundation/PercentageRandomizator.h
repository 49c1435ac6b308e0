#pragma once
#include "engine/math/Random.h"
#include <utility>
#include <vector>

namespace Ordova {

// Draws one of several elements, each as often as its weight says. The weights need not add up to 100.
template <class T>
class PercentageRandomizator {
public:
    static constexpr int MAX_PERCENTAGE = 100;

    PercentageRandomizator() = default;
    explicit PercentageRandomizator(std::vector<std::pair<T, int>> elements)
        : mElements(std::move(elements)) {
        for (auto &[element, weight] : mElements) mSumPercentage += weight;
    }

    T GetRandomElement() const { // T{} when no element has a weight
        int left = Engine::Random::Range(0, mSumPercentage);
        for (auto &[element, weight] : mElements)
            if ((left -= weight) < 0) return element;
        return {};
    }

    // True in this many of 100 draws: never at 0, always at 100.
    static bool RollProbability(int probability) {
        return Engine::Random::Range(0, MAX_PERCENTAGE) < probability;
    }

private:
    std::vector<std::pair<T, int>> mElements;
    int mSumPercentage = 0;
};

} // namespace Ordova
