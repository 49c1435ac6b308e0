#include "foundation/CrossPlatformInput.h"
#include "foundation/EnumNames.h"
#include "foundation/PadInputMethod.h"

namespace Ordova {

void CrossPlatformInput::Connect(Engine::World &world) {
    sMethod = std::make_unique<PadInputMethod>(world);
    EnableInput();
}

void CrossPlatformInput::SetCurrentInputMethod(std::unique_ptr<InputMethod> method) {
    sMethod = std::move(method);
}

Engine::PicturePtr CrossPlatformInput::GetButtonSprite(HotKey hotkey) {
    const auto found = sHotkeyToSprite.find(NameOfMember(hotkey));
    return found == sHotkeyToSprite.end() ? nullptr : found->second;
}

} // namespace Ordova
