#include "match_ui/IngameAudioManager.h"
#include "engine/audio/Audio.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/World.h"
#include "foundation/Logger.h"
#include <algorithm>

namespace Ordova::inline UI {
namespace {

constexpr double QuietVolume = 0.1;

// In the order of their enumerations.
constexpr const char *SfxClips[] = {"BallHitBall", "BallPocketed", "CueHit", "CushionHit", "ClothPocketed"};
constexpr const char *SoundClips[] = {"Info",
                                      "ButtonClick",
                                      "Duel",
                                      "MenuClick",
                                      "LuckySpinSpinning",
                                      "LuckySpinStop",
                                      "GetReady",
                                      "Friend",
                                      "IngameMatchNotif",
                                      "IngameOtherNotif",
                                      "Disconnect",
                                      "TurnPass",
                                      "LevelUp",
                                      "Trophy",
                                      "Win",
                                      "Lose",
                                      "ChallengeWelcome",
                                      "ChallengeStepSuccess",
                                      "YouAreBreaking",
                                      "WhatAShot",
                                      "YouWonMatch",
                                      "YouWonChampionship",
                                      "MouseOver"};
static_assert(std::size(SoundClips) == size_t(SoundType::MouseOver) + 1);

} // namespace

const Engine::AudioClip *IngameAudioManager::GetClip(SfxType type) const {
    return GetClip(SfxClips[int(type)]);
}
const Engine::AudioClip *IngameAudioManager::GetClip(const std::string &name) const {
    const Engine::Audio *audio = World().Try<Engine::Audio>();
    return audio ? audio->Clip(name) : nullptr;
}

void IngameAudioManager::RegisterAudioSource(AudioSourceType type, Engine::AudioSource &source) {
    const auto isIt = [&source](const Registered &known) { return known.Source.Get() == &source; };
    if (std::ranges::any_of(mAudioSources, isIt))
        return Logger::LogWarning("AudioSource already exist! : " + source.Object().Name);
    mAudioSources.push_back({type, source});
    if (type == AudioSourceType::UI) mUISource = source;
}

void IngameAudioManager::PlaySound(SoundType type, bool normalSoundVolume) {
    if (mUISource)
        mUISource->PlayOneShot(GetClip(SoundClips[int(type)]), normalSoundVolume ? 1 : QuietVolume);
}

void IngameAudioManager::SetMute(AudioSourceType type, bool mute) {
    for (const Registered &registered : mAudioSources)
        if (registered.Type == type && registered.Source) registered.Source->Mute = mute;
}

} // namespace Ordova::inline UI
