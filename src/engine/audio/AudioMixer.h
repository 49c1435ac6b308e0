#pragma once
#include "engine/audio/AudioClip.h"
#include <mutex>

namespace Engine {

// Adds up everything that sounds. The device's thread calls Mix; all else is called from the game's thread.
// Many things may click at once: only the strongest few clicks of a clip sound together, and the sum bends
// softly below full scale.
class AudioMixer {
public:
    static constexpr int MostVoices = 32, MostOfOneClip = 6;

    struct Sound {
        double Volume = 1, Pitch = 1; // pitch 2 is an octave higher and twice as fast
        bool Loop = false;
    };
    using Voice = uint64_t; // 0: none

    // None when louder sounds already take every place.
    Voice Start(const AudioClip &clip, Sound sound);
    void Change(Voice voice, Sound sound); // glides there within the next piece that is mixed
    void Stop(Voice voice);                // fades out within the next piece, without a click
    bool Playing(Voice voice) const;

    void Mix(float *samples, int count); // one channel, AudioClip::Rate

private:
    struct Active {
        Voice Id;
        const AudioClip *Clip;
        const AudioClip::Take *Take;
        Sound Now;
        double Target; // volume at the end of the next piece
        double At = 0; // in samples
        bool Stopping = false;
    };
    bool MakeRoom(const AudioClip &clip, double volume);
    static bool Add(Active &voice, float *samples, int count); // false once it has ended

    mutable std::mutex mMutex;
    std::vector<Active> mVoices;
    Voice mLast = 0;
};

} // namespace Engine
