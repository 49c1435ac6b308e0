#pragma once
#include <string>

namespace Engine {

// Opens a page of the web in the player's browser. False: there is none, or the address isn't one of the web.
// Without a window nothing opens.
bool OpenPage(const std::string &address);

} // namespace Engine
