#pragma once
#include "engine/audio/AudioMixer.h"
#include "engine/audio/Speaker.h"
#include <filesystem>
#include <map>
#include <thread>

namespace Engine {
class World;

// All sounds of the game and the way to the loudspeaker. Sources ask their world for it; in a world without
// it they are silent.
class Audio {
public:
    AudioMixer Mixer;

    // A file is named after its clip: NAME.ogg, or NAME-1.ogg, NAME-2.ogg for several takes, or
    // NAME-1-1.ogg, NAME-1-2.ogg, NAME-2-1.ogg for several takes of each hardness, softest first. All are
    // decoded in the background, small ones first.
    Audio(World &world, const std::filesystem::path &folder);
    ~Audio();
    void OpenDevice();            // without one, or while it hangs, everything runs on unheard
    void Advance(double seconds); // each frame: sounds run on and end even where no device plays them

    const AudioClip *Clip(const std::string &name) const; // none: nullptr. Lives as long as this.

private:
    World &mWorld;
    std::map<std::string, AudioClip> mClips;
    std::unique_ptr<Speaker> mSpeaker;
    uint64_t mTaken = 0;            // pieces, by the device
    double mSilence = 0, mOwed = 0; // seconds since the last of them; samples to be mixed unheard
    std::jthread mReader;
};

} // namespace Engine
