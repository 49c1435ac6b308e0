#include "lobby/LobbyBackgroundMusic.h"
#include "engine/audio/Audio.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/World.h"
#include "engine/math/Math.h"
#include "engine/ui/Tween.h"
#include "foundation/SettingsManager.h"

namespace Ordova {

static constexpr double Loudness = 0.25;                                           // clicks are heard over it
static constexpr double ComeInSeconds = 2, SilenceSeconds = 1 / 3., GoSeconds = 1; // with the lobby

void LobbyBackgroundMusic::Initialize(SettingsManager &settingsManager) {
    mSettingManager = &settingsManager;
    auto &source = gameObject().Add<Engine::AudioSource>();
    if (const auto *sounds = World().Try<Engine::Audio>()) source.Clip = sounds->Clip("LobbyMusic");
    source.Loop = true;
    source.Volume = 0;
    source.FadeOut = GoSeconds;
    settingsManager.MusicValueChanged.Add(this, [this](double volume) {
        Engine::Tween::Stop(World(), mFade);
        if (!audio()->Playing()) audio()->Play();
        audio()->Volume = volume * Loudness;
    });
    source.Play();
    FadeTo(settingsManager.MusicVolume(), ComeInSeconds);
}

void LobbyBackgroundMusic::FadeTo(double volume, double seconds) {
    Engine::Tween::Stop(World(), mFade);
    const double from = audio()->Volume;
    mFade = Engine::Tween::Run(*this, seconds, [this, from, to = volume * Loudness](double t) {
        audio()->Volume = Engine::Lerp(from, to, t);
    });
}

void LobbyBackgroundMusic::SetSilence(bool silence) {
    FadeTo(silence ? 0 : mSettingManager->MusicVolume(), SilenceSeconds);
}
bool LobbyBackgroundMusic::IsBackgroundMusicOnSilence() const {
    return mSettingManager->MusicVolume() <= 0;
}

} // namespace Ordova
