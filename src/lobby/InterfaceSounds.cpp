#include "lobby/InterfaceSounds.h"
#include "backend/WebApiConnection.h"
#include "engine/audio/AudioSource.h"
#include "foundation/IngameAudioManager.h"
#include "foundation/SettingsManager.h"

namespace Ordova {
inline namespace UI {

IngameAudioManager &AddInterfaceSounds(Engine::SceneObject &canvas, WebApiConnection *connection) {
    auto &sounds = canvas.Add<IngameAudioManager>();
    auto &source = canvas.Add<Engine::AudioSource>();
    sounds.RegisterAudioSource(AudioSourceType::UI, source);
    if (!connection) return sounds;
    SettingsManager &settings = *connection->SettingsManager;
    source.Mute = !settings.IsSfxActive();
    settings.SoundChanged.Add(Engine::Ref<Engine::Component>(&source),
                              [&source](bool active) { source.Mute = !active; });
    return sounds;
}

} // namespace UI
} // namespace Ordova
