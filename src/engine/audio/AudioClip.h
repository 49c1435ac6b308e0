#pragma once
#include <atomic>
#include <cstdint>
#include <deque>
#include <string>
#include <vector>

namespace Engine {

// One sound, in one or several takes, so that it need not sound the same twice: a hard knock differs from a
// soft one in more than loudness. The samples of a take may arrive a little later than the clip; whoever
// plays it early waits for them without blocking.
class AudioClip {
public:
    static constexpr int Rate = 48000; // samples a second

    struct Take {
        int Hardness;                   // 0 is the softest
        std::vector<int16_t> Samples{}; // one channel; valid once Ready is set
        std::atomic<bool> Ready = false;
    };

    const std::string Name;

    explicit AudioClip(std::string name) : Name(std::move(name)) {}
    Take &AddTake(int hardness);
    Take &AddTake(std::vector<int16_t> samples, int hardness = 0);

    // The next take for this volume, 0..1. None follows itself if there are others as hard.
    const Take &Pick(double volume) const; // needs at least one take

private:
    std::deque<Take> mTakes;
    int mHardest = 0;
    mutable size_t mNext = 0;
};

// Reads the samples of an Ogg Vorbis file; stereo is mixed down. Throws when it is none, or has another rate.
std::vector<int16_t> ReadOgg(const std::string &file);

} // namespace Engine
