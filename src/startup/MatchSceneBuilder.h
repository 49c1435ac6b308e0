#pragma once

namespace Engine {
class SceneManager;
}

namespace Ordova {

// Once, by the main program: the scene of every match, and the rooms around its table.
void RegisterMatchScenes(Engine::SceneManager &scenes);

} // namespace Ordova
