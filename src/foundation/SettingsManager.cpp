/*
 * Reads and writes the player's settings in a preference store and tells listeners about changes.
 * Getters go to the store at each call, so no copy can grow stale; setters write through Keep,
 * which saves at once, and some then fire an event. The mute switches of a match and the ball
 * trace live in memory alone and leave the stored choices untouched.
 */
#include "foundation/SettingsManager.h"
#include "engine/math/Math.h"
#include "engine/storage/PreferenceStore.h"
#include "foundation/Localization.h"
#include "foundation/PlayerPrefConstants.h"
#include <algorithm>
#include <thread>

namespace Ordova {
namespace {

namespace Keys = PlayerPrefConstants;

constexpr unsigned CoresForMediumPictures = 8;
constexpr double LeastMultiplier = 0.5, MostMultiplier = 2;

// At 0 the factor is 0.5, at the default sensitivity of 0.5 it is 1.25, at 1 it is 2.
double Multiplier(double sensitivity) {
    return Engine::Lerp(LeastMultiplier, MostMultiplier, sensitivity);
}

} // namespace

// hardware_concurrency gives 0 when the number is unknown, which counts as few cores: 0 or 4 give
// setting 0, 8 give 1.
SettingsManager::SettingsManager(Engine::PreferenceStore &store)
    : DefaultVideoSetting(std::thread::hardware_concurrency() < CoresForMediumPictures ? 0 : 1),
      mStore(store) {}

int SettingsManager::VideoSettings() const {
    // Clamped before the cast to int, so a stored 7 counts as 2 and a huge number can't wrap.
    return int(std::clamp<int64_t>(mStore.Int(Keys::KEY_VIDEOSETTINGS, DefaultVideoSetting), 0, 2));
}
bool SettingsManager::IsMasterSoundActive() const {
    return mStore.Bool(Keys::KEY_MASTERSOUND, true);
}
bool SettingsManager::IsSfxActive() const {
    return mStore.Bool(Keys::KEY_SFXVOLUME, true);
}
bool SettingsManager::IsSpecialSoundActive() const {
    return mStore.Bool(Keys::KEY_SPECIALSOUNDEFFECTS, true);
}
double SettingsManager::MusicVolume() const {
    return Engine::Clamp01(mStore.Float(Keys::KEY_MUSICVOLUME, 1));
}
bool SettingsManager::IsAutoCloseSpinActive() const {
    return mStore.Bool(Keys::KEY_SPIN, false);
}
bool SettingsManager::IsPowerBarIndicatorActive() const {
    return mStore.Bool(Keys::KEY_POWER, false);
}
double SettingsManager::CameraSensitivity() const {
    return Engine::Clamp01(mStore.Float(Keys::KEY_CAMERASENSITIVITY, 0.5));
}
double SettingsManager::AimSensitivity() const {
    return Engine::Clamp01(mStore.Float(Keys::KEY_PRECISEAIMSENSITIVITY, 0.5));
}
double SettingsManager::CameraSensitivityMultiplier() const {
    return Multiplier(CameraSensitivity());
}
double SettingsManager::AimSensitivityMultiplier() const {
    return Multiplier(AimSensitivity());
}
std::optional<LanguageSetting> SettingsManager::Language() const {
    const int64_t stored = mStore.Int(Keys::KEY_LANGUAGESETTINGS, -1);
    // A number without an entry in Languages() counts as not chosen, so InitLanguage may choose
    // again.
    if (stored < 0 || stored >= int64_t(Languages().size())) return std::nullopt;
    return LanguageSetting(stored);
}

template <class T>
void SettingsManager::Keep(const std::string &key, T value) {
    // bool is integral too, so it has to be tested first or it would end up in SetInt.
    if constexpr (std::is_same_v<T, bool>)
        mStore.SetBool(key, value);
    else if constexpr (std::is_integral_v<T>)
        mStore.SetInt(key, value);
    else
        mStore.SetFloat(key, value);
    mStore.Save();
}

// Only stores. Listeners hear of it through ApplyVideoSettings.
void SettingsManager::SaveAndApplyVideoSetting(int videoSetting) {
    Keep(Keys::KEY_VIDEOSETTINGS, videoSetting);
}
void SettingsManager::ApplyMasterSoundActive(bool active) {
    Keep(Keys::KEY_MASTERSOUND, active);
    ApplySFXActive(active);
    ApplySpecialSoundEffectsActive(active);
    // Switching on stores full volume, whatever it was before: 0.3 turns into 0 and then into 1.
    ApplyMusicVolume(active ? 1 : 0);
}
void SettingsManager::ApplySFXActive(bool active) {
    Keep(Keys::KEY_SFXVOLUME, active);
    SoundChanged(active);
}
void SettingsManager::ApplySpecialSoundEffectsActive(bool active) {
    Keep(Keys::KEY_SPECIALSOUNDEFFECTS, active);
}
void SettingsManager::ApplyMusicVolume(double volume) {
    Keep(Keys::KEY_MUSICVOLUME, volume);
    MusicVolumeChange(volume);
}
void SettingsManager::MusicVolumeChange(double volume) {
    MusicValueChanged(volume);
}
void SettingsManager::ApplyCameraSensitivity(double sensitivity) {
    Keep(Keys::KEY_CAMERASENSITIVITY, sensitivity);
}
void SettingsManager::ApplyAimSensitivity(double sensitivity) {
    Keep(Keys::KEY_PRECISEAIMSENSITIVITY, sensitivity);
}
void SettingsManager::ApplyAutoSpinActive(bool active) {
    Keep(Keys::KEY_SPIN, active);
}
void SettingsManager::ApplyPowerBarIndicatorActive(bool active) {
    Keep(Keys::KEY_POWER, active);
}

void SettingsManager::ApplyLanguage(LanguageSetting language) {
    // With no active Localization the choice is still stored.
    if (Localization *texts = Localization::isActive() ? Localization::Instance() : nullptr)
        texts->SetCurrentLanguage(Languages()[size_t(language)].Name);
    Keep(Keys::KEY_LANGUAGESETTINGS, int64_t(language));
}

void SettingsManager::InitLanguage(std::string_view locale) {
    // A choice made here is stored, so a later change of locale no longer counts.
    if (!locale.empty() && !Language()) ApplyLanguage(LanguageOfLocale(locale));
}

void SettingsManager::ApplyVideoSettings(int) {
    VideoSettingsChanged();
}

void SettingsManager::ApplyIngameSfxMute(bool mute) {
    IngameSfxMuted(mute);
}

void SettingsManager::ApplyBallTraceSetActive(bool active) {
    // Set before the event, so a listener that asks IsBallTraceActive() gets the new value.
    mIsBallTraceActive = active;
    BallTraceChanged(active);
}

void SettingsManager::ToggleMuteSound() {
    SoundMuted = !SoundMuted;
    // The special sounds have no event of their own; muted first, they are up to date in
    // AreSpecialSoundsHeard() when listeners to IngameSfxMuted ask.
    ApplyIngameSpecialEffectSoundMute(SoundMuted);
    ApplyIngameSfxMute(SoundMuted);
}
void SettingsManager::ApplyIngameSpecialEffectSoundMute(bool mute) {
    mAreSpecialSoundsMuted = mute;
}
bool SettingsManager::AreSpecialSoundsHeard() const {
    return IsSpecialSoundActive() && !mAreSpecialSoundsMuted;
}

} // namespace Ordova
