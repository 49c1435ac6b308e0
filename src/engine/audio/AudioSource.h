#pragma once
#include "engine/audio/AudioMixer.h"
#include "engine/core/Component.h"

namespace Engine {

// Something that makes sounds. Changes of its fields reach Clip while it plays; one-shots keep what they
// began with. Muting silences both. A source that is switched off or destroyed stops its Clip and lets its
// one-shots ring out.
class AudioSource : public Component {
public:
    const AudioClip *Clip = nullptr; // what Play plays
    double Volume = 1, Pitch = 1;
    double Side = 0; // -1 is heard on the left alone, 1 on the right
    bool Loop = false, Mute = false;
    double FadeOut = 0; // seconds in which Clip falls silent when it stops, also after this is destroyed

    void Play(); // Clip from its beginning, in place of what Play began before
    // Over whatever plays; nullptr plays nothing. Those of one frame's physics steps follow each other in
    // time.
    void PlayOneShot(const AudioClip *clip, double volume = 1);
    void Stop();          // Clip and one-shots
    bool Playing() const; // any of them

    void OnAfterFrame() override;
    void OnDisable() override;

private:
    AudioMixer *Mixer() const;
    AudioMixer::Sound ClipSound() const { return {Mute ? 0 : Volume, Pitch, Loop, Side}; }
    void StopOneShots();

    AudioMixer::Voice mVoice = 0;
    std::vector<AudioMixer::Voice> mOneShots;
};

} // namespace Engine
