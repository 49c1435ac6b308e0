#include "table/LaserCuePEffect.h"
#include "backend/WebApiConnection.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/World.h"
#include "engine/math/Random.h"
#include "engine/render/LineRenderer.h"
#include "engine/render/PointLight.h"
#include "foundation/SettingsManager.h"
#include "table/LaserCuePBladeCreator.h"
#include "table/TableMatch.h"

namespace Ordova {
inline namespace UI {
using Engine::Vector3;
using Engine::Vector4;

static const Vector4 Magenta{251, 0, 255, 255};                   // far brighter than white
static constexpr int SwingDetectionInterval = 5;                  // frames
static const Vector3 BladeOut{0, -0.7, 0}, BladeIn{0, -0.7, -46}; // local places of the blade's end

void LaserCuePEffect::OnStart() {
    mCreationScript = gameObject().Find<LaserCuePBladeCreator>();
    mEnvironmentScale = Root->Parent()->Parent()->Transform.LocalScale;
    BladeGlow->StartWidth = BladeGlow->EndWidth = 2;
    if (mEnvironmentScale.y < 1) { // shown scaled down
        BladeGlow->StartWidth = BladeGlow->EndWidth = 2 * mEnvironmentScale.y;
        mActivationTime /= mEnvironmentScale.y;
    }
    CheckVolume();
    Hilt->SetActive(false);
    BladeEnd->Transform.SetPosition(BladeStart->Transform.Position());
    ToggleLaserCueP(LaserCuePState::TurningOn);
}

void LaserCuePEffect::Initialize(TableMatch &match) {
    if (match.WebConnection) Initialize(*match.WebConnection);
    CueStickEffect::Initialize(match);
}

void LaserCuePEffect::Initialize(WebApiConnection &webApiConnection) {
    mWebConnection = webApiConnection;
    Engine::Event<bool> &muted = webApiConnection.SettingsManager->IngameSfxMuted;
    muted.Remove(this);
    muted.Add(Engine::Ref<Engine::Component>(this), [this](bool) { CheckVolume(); });
}

void LaserCuePEffect::Charge() {
    CueStickEffect::Charge();
    ToggleLaserCueP(LaserCuePState::TurningOn);
    CheckVolume();
    AudioSourceSwing->Stop();
    AudioSourceOn->Stop();
    AudioSourceOn->Loop = false;
    AudioSourceOn->Play();
}

bool LaserCuePEffect::ToggleLaserCueP(LaserCuePState state) {
    const bool turnsOn = mState == LaserCuePState::Off && state == LaserCuePState::TurningOn;
    const bool turnsOff = mState == LaserCuePState::On && state == LaserCuePState::TurningOff;
    if (!turnsOn && !turnsOff) return false;
    mTemporaryBladeStart = Root->Child("LaserCuePTemporaryBladeStart");
    mTemporaryBladeStart->Transform.SetPosition(BladeEnd->Transform.Position());
    CheckVolume();
    mState = state;
    mBladeDirection = turnsOn ? BladeDirection::Up : BladeDirection::Down;
    if (turnsOn) {
        AudioSourceLoop->Clip = ConstantSound;
        AudioSourceLoop->Loop = true;
        AudioSourceLoop->Play();
    } else {
        AudioSource->PlayOneShot(StopSound);
        AudioSourceLoop->Stop();
    }
    return true;
}

void LaserCuePEffect::OnAfterFrame() {
    MoveBlade();
    ShowBlade();
    DetectSwing();
}

void LaserCuePEffect::MoveBlade() {
    Engine::Transform &end = BladeEnd->Transform;
    if (mState == LaserCuePState::Off || mState == LaserCuePState::On) {
        end.LocalPosition = mState == LaserCuePState::On ? BladeOut : BladeIn;
        return;
    }
    mBladeTime += World().FrameTime();
    const double grown = Engine::Lerp(0.01, 1, mBladeTime / mActivationTime);
    end.SetPosition(mTemporaryBladeStart->Transform.Position() +
                    Root->Transform.Forward() *
                        (int(mBladeDirection) * grown * mCreationScript->BladeHeight));
    if (end.LocalPosition.z <= mBladeMaxEndPointZ && mBladeTime < mActivationTime) return;
    mTemporaryBladeStart->Destroy();
    mBladeTime = 0;
    mState = mState == LaserCuePState::TurningOn ? LaserCuePState::On : LaserCuePState::Off;
}

void LaserCuePEffect::ShowBlade() {
    const Vector3 start = BladeStart->Transform.Position(), end = BladeEnd->Transform.Position();
    const double length = Engine::Length(end - start) / mCreationScript->BladeHeight;
    const bool shown = length >= 0.01;
    if (shown) Hilt->SetActive(true);
    Blade->SetActive(shown);
    BladeGlow->Object().SetActive(shown);
    Blade->Transform.LocalScale = {1, 0.94 * length / std::min(mEnvironmentScale.y, 1.), 1};
    BladeGlow->StartColor = BladeGlow->EndColor = Magenta;
    BladeGlow->Points = {start, end};
    Light->Intensity = length;
}

void LaserCuePEffect::DetectSwing() {
    if (++mFrameCount < SwingDetectionInterval) return;
    mFrameCount = 0;
    const Vector3 place = BladeGlow->Object().Transform.Position();
    const double units = 1 / Root->Transform.Scale().x, // of the blade, a metre
        speed = units * units * Engine::LengthSquared(place - std::exchange(mPreviousPosition, place));
    if (speed <= mSpeedThreshold * (mMatch && IsOwnTurn() ? 1 : 0.3)) return;
    CheckVolume();
    if (AudioSourceSwing->Playing() || AudioSourceOn->Playing() || AudioSourceHit->Playing()) return;
    PlayRandom(LaserCueP_Swing, *AudioSourceSwing);
}

void LaserCuePEffect::OnDisable() {
    BladeEnd->Transform.LocalPosition = BladeIn;
    if (mTemporaryBladeStart) mTemporaryBladeStart->Destroy();
    mBladeTime = 0;
    mState = LaserCuePState::Off;
}

void LaserCuePEffect::CheckVolume() {
    if (mWebConnection)
        mAreSpecialSoundEffectsEnabled = mWebConnection->SettingsManager->AreSpecialSoundsHeard();
    for (auto &source : {AudioSource, AudioSourceLoop, AudioSourceSwing, AudioSourceHit, AudioSourceOn})
        source->Mute = !mAreSpecialSoundEffectsEnabled;
}

void LaserCuePEffect::PlayRandom(const std::vector<const Engine::AudioClip *> &clips,
                                 Engine::AudioSource &source) {
    if (clips.empty()) return;
    source.Clip = clips[size_t(Engine::Random::Range(0, int(clips.size())))];
    source.Loop = false;
    source.Play();
}

void LaserCuePEffect::PlayLaserCuePHitSfx() {
    CheckVolume();
    AudioSourceSwing->Stop();
    AudioSourceHit->Stop();
    PlayRandom(LaserCueP_Hit, *AudioSourceHit);
}

} // namespace UI
} // namespace Ordova
