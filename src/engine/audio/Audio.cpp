#include "engine/audio/Audio.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include <algorithm>

namespace Engine {
constexpr int Piece = 512;            // samples
constexpr double LongestPause = 0.25; // seconds between pieces that a device takes

// Cuts "-12" off the end of a name and answers with 12; 0 when there is none.
static int CutNumber(std::string &name) {
    const size_t end = name.find_last_not_of("0123456789");
    if (end == name.npos || name[end] != '-' || end + 1 == name.size()) return 0;
    const int number = std::atoi(name.c_str() + end + 1);
    name.resize(end);
    return number;
}

Audio::Audio(World &world, const std::filesystem::path &folder) : mWorld(world) {
    world.Provide(*this);
    struct Work {
        uintmax_t Size;
        std::filesystem::path File;
        AudioClip::Take *Take;
    };
    std::vector<std::filesystem::path> files;
    std::error_code missing;
    for (auto &entry : std::filesystem::directory_iterator(folder, missing))
        if (entry.path().extension() == ".ogg") files.push_back(entry.path());
    if (missing) Log(LogKind::Warning, "no sounds in " + folder.string());
    std::sort(files.begin(), files.end());

    std::vector<Work> work;
    for (const auto &file : files) {
        std::string name = file.stem().string();
        const int take = CutNumber(name), hardness = CutNumber(name);
        AudioClip &clip = mClips.try_emplace(name, name).first->second;
        work.push_back(
            {std::filesystem::file_size(file), file, &clip.AddTake(take && hardness ? hardness - 1 : 0)});
    }
    std::stable_sort(work.begin(), work.end(), [](auto &a, auto &b) { return a.Size < b.Size; });
    mReader = std::jthread([work = std::move(work)](std::stop_token stop) {
        for (const Work &w : work) {
            if (stop.stop_requested()) return;
            try {
                w.Take->Samples = ReadOgg(w.File);
            } catch (const std::exception &error) {
                std::fprintf(stderr, "%s\n", error.what()); // the log belongs to the game's thread
            }
            w.Take->Ready = true;
        }
    });
}
Audio::~Audio() {
    mWorld.Withdraw(*this);
}

void Audio::OpenDevice() {
    if (!mSpeaker) mSpeaker = std::make_unique<Speaker>(Mixer);
}
void Audio::Advance(double seconds) {
    const uint64_t taken = mSpeaker ? mSpeaker->PiecesTaken() : 0;
    mSilence = taken == std::exchange(mTaken, taken) ? mSilence + seconds : 0;
    if (mSpeaker && mSilence < LongestPause) return;
    float unheard[2 * Piece];
    for (mOwed += seconds * AudioClip::Rate; mOwed >= Piece; mOwed -= Piece) Mixer.Mix(unheard, Piece);
}

const AudioClip *Audio::Clip(const std::string &name) const {
    const auto found = mClips.find(name);
    return found == mClips.end() ? nullptr : &found->second;
}
} // namespace Engine
