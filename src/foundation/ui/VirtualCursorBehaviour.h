#pragma once
#include "engine/ui/Picture.h"
#include "foundation/VantikBehaviour.h"

namespace Engine {
class Image;
}
namespace Ordova {
inline namespace UI {

// Moves the picture of VirtualCursor over the canvas "ClientCanvas". Places are in canvas units.
class VirtualCursorBehaviour : public VantikBehaviour {
public:
    void Init(); // without the canvas it logs an error, and may be called again
    void ShowCursor();
    void HideCursor();
    void SetCursor(Engine::PicturePtr texture, Engine::Vector2 hotspot);
    Engine::Vector2 GetCursorViewportPoint() const;

    void OnFrame() override;

private:
    static constexpr double DefaultCursorSpeed = 1500, SlowCursorSpeed = 400; // units a second at full axis
    void MoveTo(Engine::Vector2 place); // from the middle of the canvas, y up

    Engine::Ref<Engine::Widget> mParentCanvas;
    Engine::Ref<Engine::Image> mImage;
    Engine::Vector2 mCursorPosition{0};
};

} // namespace UI
} // namespace Ordova
