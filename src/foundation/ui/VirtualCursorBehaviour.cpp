#include "foundation/ui/VirtualCursorBehaviour.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/ui/Image.h"
#include "foundation/CrossPlatformInput.h"

namespace Ordova {
inline namespace UI {
using Engine::Vector2;
constexpr float Side = 32;

static Vector2 SizeOf(const Engine::Widget &canvas) {
    return {canvas.Bounds().Width, canvas.Bounds().Height};
}
static void Centre(Engine::Placement &place) {
    place.Loose = true;
    place.Across = place.Down = Engine::Align::Center;
}

void VirtualCursorBehaviour::Init() {
    if (mParentCanvas) return;
    Engine::SceneObject *canvas = World().Root().FindObject("ClientCanvas");
    if (!canvas) return Engine::Log(Engine::LogKind::Error, "Error: Cant find ClientCanvas");
    mParentCanvas = canvas->Find<Engine::Widget>();
    gameObject().SetParent(*canvas, Engine::SceneObject::Keep::LocalPlace);
    Centre(gameObject().Add<Engine::Widget>().Place);
    rectTransform()->Place.Width = rectTransform()->Place.Height = Side;
    mImage = gameObject().Child("CursorImage").Add<Engine::Image>();
    Centre(mImage->Place);
}

void VirtualCursorBehaviour::ShowCursor() {
    SetEnabled(true);
    if (!mParentCanvas) return;
    mImage->Object().SetActive(true);
    MoveTo(Vector2(0));
}
void VirtualCursorBehaviour::HideCursor() {
    SetEnabled(false);
    if (mImage) mImage->Object().SetActive(false);
}

void VirtualCursorBehaviour::SetCursor(Engine::PicturePtr texture, Vector2 hotspot) {
    if (!mImage) return;
    mImage->Picture = std::move(texture);
    mImage->Place.X = float(Side / 2 + hotspot.x);
    mImage->Place.Y = float(Side / 2 - hotspot.y);
}

Vector2 VirtualCursorBehaviour::GetCursorViewportPoint() const {
    return mParentCanvas ? mCursorPosition / SizeOf(*mParentCanvas) + 0.5 : Vector2(0);
}

void VirtualCursorBehaviour::OnFrame() {
    if (!mParentCanvas) return;
    const double speed = CrossPlatformInput::GetPreciseAimInput() ? SlowCursorSpeed : DefaultCursorSpeed;
    const Vector2 way = Vector2(CrossPlatformInput::GetAxis()) * CrossPlatformInput::AXIS_SCALE_FACTOR,
                  edge = SizeOf(*mParentCanvas) / 2.;
    MoveTo(glm::clamp(mCursorPosition + way * speed * World().FrameTime(), -edge, edge));
}

void VirtualCursorBehaviour::MoveTo(Vector2 place) {
    mCursorPosition = place;
    rectTransform()->Place.X = float(place.x);
    rectTransform()->Place.Y = float(-place.y);
}

} // namespace UI
} // namespace Ordova
