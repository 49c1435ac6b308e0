#pragma once
#include "engine/math/Math.h"
#include "foundation/VantikBehaviour.h"
#include "table/Forward.h"
#include <optional>

namespace Engine {
struct Pointer;
}
namespace Ordova {
class SpinBall;
inline namespace UI {

// Where the cue will strike the ball. Two drawn balls show the same point: a small one among the match's
// buttons, and a large one that a tap on it opens. The player drags the dot of either. A better cue has
// larger balls, on which the dot reaches farther out. While the other player aims, the small dot mirrors his
// point.
//
// A spin point has x to the right and y up; 0 is the ball's middle. Sizes are canvas units, dots are counted
// from their ball's middle, y up.
class V2SpinController : public VantikBehaviour {
public:
    Engine::Ref<SpinBall> SmallBall, LargeBall; // a match without a picture has none
    Engine::Ref<Engine::SceneObject> Overlay;   // holds the large ball; a tap beside it closes it

    double SmallCircleMin = 68, SmallCircleMax = 105; // sides for a spin stat of 0 and of 10
    double ZoomCircleMin = 392, ZoomCircleMax = 605;
    double DotMargin = 40;       // that the large dot keeps from the ball's edge
    double ZoomDotPerSpin = 213; // offset of the large dot for a spin of ImageToCircleRatio
    double ImageToCircleRatio = 0.905;
    double SmallDotPerSpin = 37; // offset of the small dot for a mirrored spin of 1
    double MirrorSpeed = 4;      // how fast the small dot follows the other player's, a second

    void Initialize(V2Cue &cue); // once, by the in-match interface

    Engine::Vector2 SmallDot() const { return mSmallDot; }
    Engine::Vector2 ZoomDot() const { return mZoomDot; }
    Engine::Vector3 GetSpinPosition() const { return mSpinPosition; } // z is 0
    void UpdateSpinStat(int stat);                                    // of the player on turn
    void SetItemModifier(int stat) { UpdateSpinStat(stat); }
    void SetInteraction(bool interaction);
    void MoveZoomDot(Engine::Vector2 offset); // by the player; held inside the ball
    void MoveSmallDot(Engine::Vector2 offset) { MoveZoomDot(offset / SmallPerZoom()); }
    void SetDotToCenter(); // and closes the large ball
    void SetDefaultSpin() { SetDotToCenter(); }
    void SaveLastSpin() { mLastSpinPosition = mSpinPosition; }
    void LoadLastSpin();

    void Show(); // the large ball
    void Hide();
    bool IsShown() const;

    void OnFrame() override;

private:
    double SmallPerZoom() const { return ImageToCircleRatio * mSmallCircle / mZoomCircle; }
    Engine::Vector2 OffsetIn(const SpinBall &ball, Engine::Vector2 pixel) const;
    void FollowFinger();
    void SetZoomDot(Engine::Vector2 offset);

    Engine::Ref<V2Cue> mCue;
    double mSmallCircle = 105, mZoomCircle = 605; // sides
    Engine::Vector2 mSmallDot{0}, mZoomDot{0};
    Engine::Vector3 mSpinPosition{0}, mLastSpinPosition{0};
    bool mHasInteraction = false;
    std::optional<int> mFinger; // that moves the large dot
};

} // namespace UI
} // namespace Ordova
