#pragma once

namespace Ordova {
inline namespace UI {

// What a player's equipment gives in a match: counts of 0 to 10, from the items' raw sums, in which 100 fills
// a count.
struct V2ItemStatData {
    static constexpr int MaxStatCount = 10;

    int Power = 0, Spin = 0, Helper = 0, Time = 0;

    V2ItemStatData() = default;
    V2ItemStatData(int rawPower, int rawSpin, int rawHelper, int rawTime) {
        UpdateValues(rawPower, rawSpin, rawHelper, rawTime);
    }
    void UpdateValues(int rawPower, int rawSpin, int rawHelper, int rawTime);
    static int GetStatCount(int raw);
    static int GetExtraTime(int statCount); // seconds on top of each turn
};

} // namespace UI
} // namespace Ordova
