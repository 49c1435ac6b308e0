#pragma once
#include "engine/core/Event.h"
#include "foundation/Languages.h"
#include <optional>

namespace Engine {
class PreferenceStore;
}

namespace Ordova {

// The player's settings on this device. Each is read from the store when asked for and saved at once when
// set; whoever must follow a change at once, such as a running match, listens to its event. One for the whole
// run: World().Get<SettingsManager>().
class SettingsManager {
public:
    static inline bool SoundMuted = false; // the mute switch within a match; not stored
    int DefaultVideoSetting;               // until the player chooses one; at first by the number of cores

    Engine::Event<> VideoSettingsChanged;
    Engine::Event<double> MusicValueChanged; // how loud it is from now on
    Engine::Event<bool> SoundChanged;        // sound effects on or off
    Engine::Event<bool> IngameSfxMuted;      // the mute switch within a match
    Engine::Event<bool> BallTraceChanged;

    explicit SettingsManager(Engine::PreferenceStore &store);

    int VideoSettings() const; // 0 low, 1 medium, 2 high
    bool IsMasterSoundActive() const;
    bool IsSfxActive() const;
    bool IsSpecialSoundActive() const;      // the sounds of special cues
    double MusicVolume() const;             // 0 to 1
    bool IsAutoCloseSpinActive() const;     // the large spin view closes when the finger lifts
    bool IsPowerBarIndicatorActive() const; // the power bar shows a number
    double CameraSensitivity() const;       // 0 to 1; 0.5 at first
    double AimSensitivity() const;
    // What these two make of it: factors of 0.5 to 2 on how fast drags turn the camera and the cue.
    double CameraSensitivityMultiplier() const;
    double AimSensitivityMultiplier() const;
    std::optional<LanguageSetting> Language() const;

    void SaveAndApplyVideoSetting(int videoSetting);
    void ApplyMasterSoundActive(bool active); // switches the next three together
    void ApplySFXActive(bool active);
    void ApplySpecialSoundEffectsActive(bool active);
    void ApplyMusicVolume(double volume);
    void MusicVolumeChange(double volume); // only heard, not stored: while a finger moves the slider
    void ApplyCameraSensitivity(double sensitivity);
    void ApplyAimSensitivity(double sensitivity);
    void ApplyAutoSpinActive(bool active);
    void ApplyPowerBarIndicatorActive(bool active);
    void ApplyLanguage(LanguageSetting language);
    void InitLanguage(std::string_view locale); // "tr_TR"; only while no language was ever chosen

    // For the running match.
    void ApplyVideoSettings(int videoSetting); // doesn't store
    void ApplyIngameSfxMute(bool mute);
    void ApplyIngameSpecialEffectSoundMute(bool mute);            // before the other, which tells everybody
    void ToggleMuteSound();                                       // both; what the player set for them stays
    bool AreSpecialSoundsHeard() const;                           // neither switched off nor muted
    bool IsBallTraceActive() const { return mIsBallTraceActive; } // trails in carom; for this run
    void ApplyBallTraceSetActive(bool active);

private:
    template <class T>
    void Keep(const std::string &key, T value);

    Engine::PreferenceStore &mStore;
    bool mIsBallTraceActive = false, mAreSpecialSoundsMuted = false;
};

} // namespace Ordova
