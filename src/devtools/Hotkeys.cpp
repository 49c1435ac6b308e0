#include "devtools/Hotkeys.h"
#include "engine/core/World.h"
#include "engine/ui/Interface.h"

namespace Ordova {

Hotkeys::Hotkeys(const Engine::World &world)
    : mInput(world.Get<Engine::Interface>().Typing() ? nullptr : &world.Get<Engine::Input>()) {}

} // namespace Ordova
