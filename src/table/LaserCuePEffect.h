#pragma once
#include "table/CueStickEffect.h"

namespace Engine {
class AudioClip;
class AudioSource;
class LineRenderer;
class PointLight;
} // namespace Engine
namespace Ordova {
inline namespace UI {
class LaserCuePBladeCreator;

enum class LaserCuePState { Off = 0, On = 1, TurningOff = 2, TurningOn = 3 };
enum class BladeDirection { Up = 1, Down = -1 };

// A light blade that grows out of the cue when it is shown, hums, and swings with a sound.
class LaserCuePEffect : public CueStickEffect {
public:
    Engine::Ref<Engine::SceneObject> Root; // its forward axis is the blade's
    Engine::Ref<Engine::SceneObject> Hilt, Blade;
    Engine::Ref<Engine::SceneObject> BladeStart, BladeEnd;
    Engine::Ref<Engine::LineRenderer> BladeGlow;
    Engine::Ref<Engine::PointLight> Light;
    Engine::Ref<Engine::AudioSource> AudioSource, AudioSourceLoop, AudioSourceSwing, AudioSourceHit,
        AudioSourceOn;
    std::vector<const Engine::AudioClip *> LaserCueP_Hit, LaserCueP_Swing;
    const Engine::AudioClip *StopSound = nullptr, *ConstantSound = nullptr;

    LaserCuePState State() const { return mState; }
    void Activate() { ToggleLaserCueP(LaserCuePState::TurningOn); }
    void Deactivate() { ToggleLaserCueP(LaserCuePState::TurningOff); }
    bool ToggleLaserCueP(LaserCuePState state); // false: refused, nothing changed
    void CheckVolume();                         // after the player's sound settings changed
    void PlayLaserCuePHitSfx();

    void Initialize(TableMatch &match) override;
    void Initialize(WebApiConnection &webApiConnection) override;
    void Charge() override;
    void OnHit() override {}

    void OnStart() override;
    void OnAfterFrame() override;
    void OnDisable() override;

private:
    void MoveBlade();
    void ShowBlade();
    void DetectSwing();
    void PlayRandom(const std::vector<const Engine::AudioClip *> &clips, Engine::AudioSource &source);

    Engine::Ref<LaserCuePBladeCreator> mCreationScript;
    Engine::Ref<WebApiConnection> mWebConnection;
    Engine::Ref<Engine::SceneObject> mTemporaryBladeStart;
    LaserCuePState mState = LaserCuePState::Off;
    BladeDirection mBladeDirection = BladeDirection::Up;
    double mActivationTime = 0.7, mBladeTime = 0; // seconds
    double mBladeMaxEndPointZ = -0.5;
    Engine::Vector3 mEnvironmentScale{1};
    double mSpeedThreshold = 5; // squared distance a sample
    int mFrameCount = 0;
    Engine::Vector3 mPreviousPosition{0};
    bool mAreSpecialSoundEffectsEnabled = true;
};

} // namespace UI
} // namespace Ordova
