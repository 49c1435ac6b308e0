#include "season/HiLoScrollItemAdapter.h"
#include "engine/math/Math.h"
#include "foundation/FormatText.h"
#include <algorithm>
#include <cmath>

namespace Ordova {
inline namespace UI {

static constexpr const char *BALL_IMAGE_NAME = "HighLow_Balls_{0}";

// Where the pictures have them, in shares of a picture.
static constexpr double BallRadius = 0.41, NumberRadius = 0.183, BallHeight = 0.497;
static double NumberPlace(int ball) { // from the left; they look a little to the side
    constexpr double degrees[] = {-5, 4, -2, 6, 3};
    return 0.5 + BallRadius * std::sin(degrees[ball % 5] * Engine::DegreesToRadians);
}

void HiLoScrollItemAdapter::Initialize() {
    Init();
    mReel = gameObject().Add<SpinningReel>();
    mReel->Moved = [this](const Engine::Widget &cell, double place, double calm) { Roll(cell, place, calm); };
    ChangeItemCountTo(BALL_COUNT);
    mReel->StandAt(BALL_COUNT / 2);
}
std::string HiLoScrollItemAdapter::PictureOf(int ball) const {
    return "images/minigames/highlow/balls/" + FormatText(BALL_IMAGE_NAME, ball) + ".png";
}
void HiLoScrollItemAdapter::KeepBalls() {
    for (int ball = 1; ball <= BALL_COUNT; ++ball) KeepPicture(PictureOf(ball));
    UpdateAllVisibleItems();
}

void HiLoScrollItemAdapter::UpdateViewsHolder(const Views::HiLoBall &row, int index) {
    const int ball = index + 1;
    const double x = NumberPlace(ball);
    ShowPicture(*row.Ball, PictureOf(ball));
    ShowPicture(*row.Number, PictureOf(ball));
    row.Number->Part = {x - NumberRadius, BallHeight - NumberRadius, 2 * NumberRadius, 2 * NumberRadius};
    row.Number->Place.X = float((x - 0.5) * row.Ball->Place.Width.value_or(0));
}

void HiLoScrollItemAdapter::Roll(const Engine::Widget &cell, double place, double calm) {
    constexpr double forward = 0.42; // how much larger the one in the middle is
    const double near = std::max(0., 1 - std::abs(place));
    for (const Views::HiLoBall &row : mRows) {
        if (row.Root.Get() != &cell) continue;
        const double radius = BallRadius * row.Ball->Bounds().Width;
        row.Root->Object().Transform.LocalScale = Engine::Vector3(1 + forward * calm * near * near);
        if (radius > 0)
            row.Number->Object().Transform.LocalRotation =
                Engine::AngleAxis(mReel->Way() / radius * Engine::RadiansToDegrees, {0, 0, -1});
    }
}

} // namespace UI
} // namespace Ordova
