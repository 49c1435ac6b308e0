/*
 * Finds clips in the engine's audio by the names of enumeration members, and keeps a list of
 * sources with their kinds. A source has to be registered before SetMute can reach it, and
 * PlaySound does nothing until one of kind UI is there.
 */
#include "foundation/IngameAudioManager.h"
#include "engine/audio/Audio.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/World.h"
#include "foundation/EnumNames.h"
#include "foundation/Logger.h"
#include <algorithm>

namespace Ordova {
inline namespace UI {
constexpr double QuietVolume = 0.1;

const Engine::AudioClip *IngameAudioManager::GetClip(SfxType type) const {
    return GetClip(std::string(NameOfMember(type)));
}
const Engine::AudioClip *IngameAudioManager::GetClip(const std::string &name) const {
    const Engine::Audio *audio = World().Try<Engine::Audio>();
    return audio ? audio->Clip(name) : nullptr;
}

void IngameAudioManager::RegisterAudioSource(AudioSourceType type, Engine::AudioSource &source) {
    // Sources are compared by address, so one that comes again under another type is refused and
    // keeps its first.
    const auto isIt = [&source](const Registered &known) { return known.Source.Get() == &source; };
    if (std::ranges::any_of(mAudioSources, isIt))
        return Logger::LogWarning("AudioSource already exist! : " + source.Object().Name);
    mAudioSources.push_back({type, source});
    // The UI source registered last plays the interface's sounds; earlier ones remain in the list
    // for muting.
    if (type == AudioSourceType::UI) mUISource = source;
}

void IngameAudioManager::PlaySound(SoundType type, bool normalSoundVolume) {
    const std::string clip(NameOfMember(type));
    if (mUISource) mUISource->PlayOneShot(GetClip(clip), normalSoundVolume ? 1 : QuietVolume);
}

void IngameAudioManager::SetMute(AudioSourceType type, bool mute) {
    // The wish is not stored: a source registered after this call keeps its own Mute.
    for (const Registered &registered : mAudioSources)
        if (registered.Type == type && registered.Source) registered.Source->Mute = mute;
}

} // namespace UI
} // namespace Ordova
