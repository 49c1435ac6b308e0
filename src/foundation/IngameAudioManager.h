#pragma once
#include "foundation/VantikBehaviour.h"
#include "foundation/ui/SoundType.h"
#include <string>
#include <vector>

namespace Engine {
class AudioClip;
}

namespace Ordova {
inline namespace UI {

enum class SfxType { BallHitBall = 0, BallPocketed = 1, CueHit = 2, CushionHit = 3, ClothPocketed = 4 };
enum class AudioSourceType { Sfx = 0, Music = 1, UI = 2 };

// The sounds of a match: hands out the balls' clips, plays the interface's, and mutes all sources of a kind.
// A clip is called as the member of its enumeration: one that content/sounds lacks is silent.
class IngameAudioManager : public VantikBehaviour {
public:
    const Engine::AudioClip *GetClip(SfxType type) const; // none: nullptr
    const Engine::AudioClip *GetClip(const std::string &name) const;
    void RegisterAudioSource(AudioSourceType type, Engine::AudioSource &source); // once for each source
    void PlaySound(SoundType type, bool normalSoundVolume);                      // quietly otherwise
    void SetMute(AudioSourceType type, bool mute);

private:
    struct Registered {
        AudioSourceType Type;
        Engine::Ref<Engine::AudioSource> Source;
    };
    std::vector<Registered> mAudioSources;
    Engine::Ref<Engine::AudioSource> mUISource;
};

} // namespace UI
} // namespace Ordova
