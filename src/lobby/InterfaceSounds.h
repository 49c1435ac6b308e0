#pragma once

namespace Engine {
class SceneObject;
}
namespace Ordova {
class WebApiConnection;
inline namespace UI {
class IngameAudioManager;

// Lets the screens of a canvas sound, unless the player has switched the sounds off. Without a connection
// nobody has.
IngameAudioManager &AddInterfaceSounds(Engine::SceneObject &canvas, WebApiConnection *connection);

} // namespace UI
} // namespace Ordova
