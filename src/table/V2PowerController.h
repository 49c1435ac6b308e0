#pragma once
#include "engine/core/Event.h"
#include "foundation/VantikBehaviour.h"
#include "table/Forward.h"
#include <optional>

namespace Engine {
struct Pointer;
}
namespace Ordova {
class PowerMeter;
inline namespace UI {
class ColorAnimationController;

// The power of a shot: a pull on the bar and a release, or the power key held and released. Sliding back to
// nothing takes the shot back. While the other player aims, the bar mirrors his power.
class V2PowerController : public VantikBehaviour {
public:
    Engine::Ref<PowerMeter> Bar; // what the player pulls; a match without a picture has none

    double LeastPower = 0.022;   // a release at or below it makes no shot
    double CueLerpSpeed = 0.225; // how fast the power key fills the bar, a second
    double EmptyingSpeed = 8;    // after a release, whole bars a second
    double MirrorSpeed = 8;      // how fast it follows the other player's, a second
    bool KeysTaken = false;      // somebody writes a message: the power key does nothing

    Engine::Event<> PowerBarInteracted; // the player began to set power
    Engine::Event<> HitTheBall;         // and let go: the shot follows

    void Initialize(V2Cue &cue); // once, by the in-match interface

    double Fill() const { return mFill; }         // the power as the bar shows it, 0..1
    double Cap() const { return mCap; }           // the most that the cue of the player on turn allows
    bool WantsMore() const { return mWantsMore; } // he pulls beyond it
    bool IsPulled() const { return mFinger && mFill > 0; } // a hand may rest on it
    bool HasInteraction() const { return mHasInteraction; }

    static double GetPowerPercentageFromStat(int stat) { return 0.375 + 0.0625 * stat; }
    void UpdatePowerStat(int stat) { mCap = GetPowerPercentageFromStat(stat); }
    void SetInteraction(bool interaction);
    void SetPanic(bool panic); // time runs out: the bar blinks
    void ResetBar();

    void OnFrame() override;

private:
    void OnPointerDown(const Engine::Pointer &pointer);
    void OnPointerUp(const Engine::Pointer &pointer);
    void FollowFinger();
    void FollowKey();
    void SetPower(double power); // and pulls the cue back by it
    void Release();

    Engine::Ref<V2Cue> mCue;
    Engine::Ref<ColorAnimationController> mPanicController;
    double mFill = 0, mCap = 1;
    bool mHasInteraction = false, mWantsMore = false;
    std::optional<int> mFinger; // that pulls
    double mPressHeight = 0;    // where it went down, pixels
    bool mKeyHeld = false, mEmptying = false;
};

} // namespace UI
} // namespace Ordova
