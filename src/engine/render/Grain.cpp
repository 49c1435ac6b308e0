#include "engine/render/Grain.h"
#include <algorithm>
#include <cmath>

namespace Engine {
static constexpr int Size = 512;

struct Channel {
    std::vector<float> Values = std::vector<float>(Size * Size);
    uint32_t State;

    float Next() { // 0..1
        State ^= State << 13;
        State ^= State >> 17;
        State ^= State << 5;
        return float(State >> 8) / float(1 << 24);
    }
    // Random values on a lattice, smoothly joined.
    void AddLattice(int columns, int rows, float strength) {
        std::vector<float> lattice(size_t(columns * rows));
        for (float &value : lattice) value = Next() * strength;
        struct Step {
            int First, Second;
            float Share;
        };
        const auto steps = [](int count) {
            std::vector<Step> steps(Size);
            for (int i = 0; i < Size; ++i) {
                const float at = float(i) * float(count) / Size, f = at - std::floor(at);
                steps[i] = {int(at), (int(at) + 1) % count, f * f * (3 - 2 * f)};
            }
            return steps;
        };
        const auto across = steps(columns), down = steps(rows);
        std::vector<float> row(columns);
        for (int y = 0; y < Size; ++y) {
            const float *a = &lattice[down[y].First * columns], *b = &lattice[down[y].Second * columns];
            for (int x = 0; x < columns; ++x) row[x] = a[x] + (b[x] - a[x]) * down[y].Share;
            float *out = &Values[y * Size];
            for (int x = 0; x < Size; ++x) {
                const Step &s = across[x];
                out[x] += row[s.First] + (row[s.Second] - row[s.First]) * s.Share;
            }
        }
    }
};

std::unique_ptr<GlTexture> MakeGrain() {
    Channel blotches{.State = 7}, cloth{.State = 77}, wood{.State = 777}, white{.State = 7777};
    for (int i = 0; i < 5; ++i) blotches.AddLattice(4 << i, 4 << i, std::pow(0.55f, float(i)));
    cloth.AddLattice(256, 256, 1);
    cloth.AddLattice(512, 128, 0.8f);
    cloth.AddLattice(128, 512, 0.8f);
    cloth.AddLattice(64, 64, 0.5f);
    for (int i = 0; i < 4; ++i)
        wood.AddLattice(3 + 2 * i, std::min(48 << i, Size), std::pow(0.85f, float(i)));
    for (float &value : white.Values) value = white.Next();

    std::vector<uint8_t> pixels(Size * Size * 4);
    Channel *channels[] = {&blotches, &cloth, &wood, &white};
    for (int c = 0; c < 4; ++c) {
        const auto &values = channels[c]->Values;
        std::vector<float> sample; // for the range that nearly all values lie in
        for (size_t i = 0; i < values.size(); i += 61) sample.push_back(values[i]);
        std::sort(sample.begin(), sample.end());
        const float low = sample[sample.size() / 200], high = sample[sample.size() - 1 - sample.size() / 200];
        for (size_t i = 0; i < values.size(); ++i)
            pixels[i * 4 + c] = uint8_t(std::clamp((values[i] - low) / (high - low), 0.f, 1.f) * 255);
    }
    return std::make_unique<GlTexture>(GlTexture::Color, Size, Size, pixels.data(), GlTexture::Repeat, true);
}

} // namespace Engine
