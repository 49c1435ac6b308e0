#pragma once
#include <string>

namespace Engine {
class Button;
class TextField;
} // namespace Engine
namespace Ordova {
inline namespace UI {

// The button beside a text field that sends what is written there. `wordsOf` tells what of it would be sent;
// while that is nothing, the button can't be pressed, and looks so. Call it once; what a click does is up to
// the screen.
void BindSendButton(Engine::Button &button, Engine::TextField &field,
                    std::string (*wordsOf)(const std::string &written));

} // namespace UI
} // namespace Ordova
