#include "engine/render/CameraPicture.h"
#include "engine/core/SceneObject.h"
#include "engine/render/Camera.h"

namespace Engine {

CameraPicture::CameraPicture(int width, int height)
    : mShown(std::make_shared<Picture>(Picture{width, height, {}})) {}

void CameraPicture::OnCreate() {
    Object().Find<Camera>()->LayerMask = 1u << Camera::PictureLayer;
}
void CameraPicture::Show(SceneObject &thing) {
    thing.Layer = Camera::PictureLayer;
    for (SceneObject *child : thing.Children()) Show(*child);
}

} // namespace Engine
