/*
 * Labels an object with text that follows it across the screen. The text lives under DebugObjects,
 * not under the labelled object, so it has to be shown, hidden and destroyed along with this
 * component. After each frame the camera in use turns the object's place into a canvas position,
 * and Info composes the lines from the switches and the readings gathered at creation.
 */
#include "devtools/DebugObject.h"
#include "devtools/DebugObjects.h"
#include "engine/core/World.h"
#include "engine/platform/Screen.h"
#include "engine/render/Camera.h"
#include "engine/render/CameraPicture.h"
#include "engine/render/Renderer.h"
#include "engine/ui/Text.h"
#include "foundation/FormatText.h"
#include "foundation/Logger.h"
#include "table/V2CameraManager.h"
#include "views/Looks.h"
#include <string>
#include <utility>

namespace Ordova {

void DebugObject::OnCreate() {
    mInfoText = World().FindComponent<DebugObjects>()->gameObject().Child("DebugObject").Add<Engine::Text>();
    mInfoText->SetLook(Looks::DebugInfo);
    mInfoText->SetLines(12);
    mInfoText->Place.Loose = true;
    mInfoText->Place.Across = mInfoText->Place.Down = Engine::Align::Start;
    // Gathered once: a ball or body that is added to the object later doesn't appear.
    mFields = DebugAttribute::Of(gameObject());
}
void DebugObject::OnEnable() {
    mInfoText->Object().SetActive(true);
}
void DebugObject::OnDisable() {
    if (mInfoText) mInfoText->Object().SetActive(false);
}
void DebugObject::OnDestroy() {
    if (mInfoText) mInfoText->Object().Destroy();
}

std::string DebugObject::Info() const {
    const Engine::Vector3 place = transform().Position();
    std::string info;
    if (Name) info += "Name: " + gameObject().Name;
    if (Position && PrecisionFloat)
        info += "\nPos:\nX: " + std::to_string(place.x) + "\nY: " + std::to_string(place.y) +
                "\nZ: " + std::to_string(place.z);
    else if (Position)
        info += FormatText("\nPos: ({0:n1}, {1:n1}, {2:n1})", place.x, place.y, place.z);
    if (Attributes)
        for (const DebugAttribute &field : mFields) info += "\n" + field.Name + ": " + field.Value();
    return info;
}

const Engine::Camera *DebugObject::FindCamera() const {
    const Engine::Camera *found = nullptr;
    auto *renderer = World().Try<Engine::Renderer>();
    if (!renderer) return World().FindComponent<V2CameraManager>()->GetCurrentCamera();
    // The last live camera wins, leaving out those that have a CameraPicture.
    for (const Engine::Camera *camera : renderer->Live<Engine::Camera>())
        if (!camera->Object().Find<Engine::CameraPicture>()) found = camera;
    return found;
}

void DebugObject::OnAfterFrame() {
    const Engine::Camera *camera = FindCamera();
    // exchange returns the old flag, so the warning comes once when the camera goes missing, not
    // each frame. The line below clears the flag when one is back, and the next loss is reported
    // again.
    if (!camera && !std::exchange(mIsBlind, true)) Logger::LogWarning("DebugObject has no camera!");
    mIsBlind = !camera;
    if (!camera) return mInfoText->SetText("");
    const auto &screen = World().Get<Engine::Screen>();
    const Engine::SceneObject &seen = Drawn ? *Drawn : gameObject();
    const Engine::Vector3 at = camera->WorldToScreen(seen.Transform.Position());
    mInfoText->Place.X = float((at.x + InfoOffset.x) / screen.PixelsPerUnit());
    // Screen points count pixels from the bottom, the canvas counts units from the top. With a
    // canvas 720 high, 2 pixels per unit and no offset, a point at y 400 lands at 720 - 200 = 520.
    mInfoText->Place.Y = float(screen.CanvasHeight() - (at.y + InfoOffset.y) / screen.PixelsPerUnit());
    mInfoText->SetText(at.z > 0 ? Info() : "");
}

} // namespace Ordova
