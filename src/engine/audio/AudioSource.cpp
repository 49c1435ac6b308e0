#include "engine/audio/AudioSource.h"
#include "engine/audio/Audio.h"
#include "engine/core/World.h"
#include <algorithm>

namespace Engine {
AudioMixer *AudioSource::Mixer() const {
    Audio *audio = World().Try<Audio>();
    return audio ? &audio->Mixer : nullptr;
}

void AudioSource::Play() {
    AudioMixer *mixer = Mixer();
    if (!mixer || !Clip || !Live()) return;
    mixer->Stop(mVoice);
    mVoice = mixer->Start(*Clip, ClipSound());
}
void AudioSource::PlayOneShot(const AudioClip *clip, double volume) {
    AudioMixer *mixer = Mixer();
    if (!mixer || !clip || Mute || volume * Volume <= 0) return;
    const AudioMixer::Sound sound{
        .Volume = volume * Volume, .Pitch = Pitch, .Side = Side, .Delay = World().StepOffset()};
    if (auto voice = mixer->Start(*clip, sound)) mOneShots.push_back(voice);
}
void AudioSource::Stop() {
    if (AudioMixer *mixer = Mixer()) mixer->Stop(std::exchange(mVoice, 0), FadeOut);
    StopOneShots();
}
void AudioSource::StopOneShots() {
    AudioMixer *mixer = Mixer();
    for (auto voice : std::exchange(mOneShots, {}))
        if (mixer) mixer->Stop(voice);
}
bool AudioSource::Playing() const {
    const AudioMixer *mixer = Mixer();
    return mixer && (mixer->Playing(mVoice) || std::any_of(mOneShots.begin(), mOneShots.end(),
                                                           [&](auto v) { return mixer->Playing(v); }));
}

void AudioSource::OnAfterFrame() {
    AudioMixer *mixer = Mixer();
    if (!mixer || (!mVoice && mOneShots.empty())) return;
    if (Mute) StopOneShots();
    std::erase_if(mOneShots, [&](auto voice) { return !mixer->Playing(voice); });
    if (!mVoice) return;
    mixer->Change(mVoice, ClipSound());
    if (!mixer->Playing(mVoice)) mVoice = 0;
}
void AudioSource::OnDisable() {
    if (AudioMixer *mixer = Mixer()) mixer->Stop(std::exchange(mVoice, 0), FadeOut);
}
} // namespace Engine
