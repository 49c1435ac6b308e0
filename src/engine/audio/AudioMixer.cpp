#include "engine/audio/AudioMixer.h"
#include <algorithm>
#include <cmath>

namespace Engine {
constexpr float Loudest = 0.98f; // of full scale
constexpr float Falling = 1 / (0.001f * AudioClip::Rate),
                Rising = 1 / (0.1f * AudioClip::Rate); // of the gain

constexpr double LeastGap = 0.0003, MostGap = 0.0011; // seconds between two knocks of one clip

// Never the same twice, or they would hum.
static double GapBefore(uint64_t knock) {
    constexpr double goldenRatio = 0.618034;
    return LeastGap + (MostGap - LeastGap) * std::fmod(double(knock) * goldenRatio, 1);
}
static void End(auto &voice, double seconds = 0) {
    voice.Stopping = true;
    voice.FadeOut = seconds * AudioClip::Rate;
}

AudioMixer::Voice AudioMixer::Start(const AudioClip &clip, Sound sound) {
    const std::lock_guard lock(mMutex);
    if (!sound.Loop && !MakeRoom(clip, sound.Volume)) return 0;
    if (!sound.Loop) sound.Delay = std::max(sound.Delay, AfterOthers(clip));
    const double wait = sound.Delay * AudioClip::Rate * sound.Pitch;
    mVoices.push_back({++mLast, &clip, &clip.Pick(sound.Volume), sound, sound.Volume, -wait});
    return mLast;
}
double AudioMixer::AfterOthers(const AudioClip &clip) const {
    const double gap = GapBefore(mLast + 1);
    double delay = 0;
    for (const Active &voice : mVoices)
        if (voice.Clip == &clip && !voice.Stopping)
            delay = std::max(delay, gap - voice.At / voice.Now.Pitch / AudioClip::Rate);
    return delay;
}
// Ends the faintest one-shot that stands in the way. What is nearly over counts as faint.
bool AudioMixer::MakeRoom(const AudioClip &clip, double volume) {
    const auto loudness = [](const Active &v) {
        return v.Take->Ready ? v.Target * (1 - v.At / (v.Take->Samples.size() + 1.)) : v.Target;
    };
    int all = 0, same = 0;
    Active *faintest = nullptr, *faintestSame = nullptr;
    for (Active &voice : mVoices) {
        if (voice.Now.Loop || voice.Stopping) continue;
        ++all;
        if (!faintest || loudness(voice) < loudness(*faintest)) faintest = &voice;
        if (voice.Clip != &clip) continue;
        ++same;
        if (!faintestSame || loudness(voice) < loudness(*faintestSame)) faintestSame = &voice;
    }
    Active *inTheWay = same >= MostOfOneClip ? faintestSame : all >= MostVoices ? faintest : nullptr;
    if (!inTheWay) return true;
    if (loudness(*inTheWay) > volume) return false;
    End(*inTheWay);
    return true;
}
void AudioMixer::Change(Voice id, Sound sound) {
    const std::lock_guard lock(mMutex);
    for (Active &voice : mVoices)
        if (voice.Id == id && !voice.Stopping) {
            voice.Target = sound.Volume;
            voice.Now.Pitch = sound.Pitch;
            voice.Now.Loop = sound.Loop;
            voice.Now.Side = sound.Side;
        }
}
void AudioMixer::Stop(Voice id, double seconds) {
    const std::lock_guard lock(mMutex);
    for (Active &voice : mVoices)
        if (voice.Id == id) End(voice, seconds);
}
bool AudioMixer::Playing(Voice id) const {
    const std::lock_guard lock(mMutex);
    return std::any_of(mVoices.begin(), mVoices.end(),
                       [id](const Active &v) { return v.Id == id && !v.Stopping; });
}

void AudioMixer::Mix(float *samples, int count) {
    const std::lock_guard lock(mMutex);
    std::fill_n(samples, 2 * count, 0.f);
    std::erase_if(mVoices, [&](Active &voice) { return !Add(voice, samples, count); });
    TurnDown(samples, count);
}
// Bent tops would crackle. So the gain falls shortly before a peak, as far as the piece reaches back.
void AudioMixer::TurnDown(float *samples, int count) {
    mMostGains.resize(size_t(count));
    float most = 1;
    for (int i = count - 1; i >= 0; --i) {
        const float size = std::max(std::abs(samples[2 * i]), std::abs(samples[2 * i + 1]));
        mMostGains[size_t(i)] = most = std::min(most + Falling, Loudest / std::max(size, Loudest));
    }
    for (int i = 0; i < count; ++i) {
        mGain = std::min(mGain + Rising, mMostGains[size_t(i)]);
        samples[2 * i] *= mGain;
        samples[2 * i + 1] *= mGain;
    }
}
bool AudioMixer::Add(Active &voice, float *samples, int count) {
    if (!voice.Take->Ready) return !voice.Stopping;
    const auto &take = voice.Take->Samples;
    const int64_t length = int64_t(take.size());
    const bool loop = voice.Now.Loop;
    const auto sample = [&](int64_t i) -> double {
        if (loop) return take[(i + length) % length];
        return i < 0 || i >= length ? 0 : take[i];
    };
    if (length == 0) return false;
    const double from = voice.Now.Volume;
    if (voice.Stopping) voice.Target = voice.FadeOut > count ? from * (1 - count / voice.FadeOut) : 0;
    voice.FadeOut -= count;
    const double step = (voice.Target - from) / count;
    const double left = std::min(1., 1 - voice.Now.Side), right = std::min(1., 1 + voice.Now.Side);
    for (int i = 0; i < count; ++i) {
        if (voice.At >= length) {
            if (!loop) return false;
            voice.At = std::fmod(voice.At, length);
        }
        // A smooth line through four neighbouring samples: pitched clicks keep their brightness.
        const int64_t at = int64_t(std::floor(voice.At));
        const double t = voice.At - at, a = sample(at - 1), b = sample(at), c = sample(at + 1),
                     d = sample(at + 2);
        const double value =
            b + 0.5 * t * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a)));
        const double heard = value * (from + step * (i + 1)) / 32768;
        samples[2 * i] += float(heard * left);
        samples[2 * i + 1] += float(heard * right);
        voice.At += voice.Now.Pitch;
    }
    voice.Now.Volume = voice.Target;
    return !voice.Stopping || voice.FadeOut > 0;
}
} // namespace Engine
