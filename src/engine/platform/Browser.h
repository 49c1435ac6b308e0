#pragma once
#include <string>

namespace Engine {

// Hands an address to the program of the system that takes such ones: the browser, or another. Without a
// window nothing opens. False: nobody takes it.
bool OpenAddress(const std::string &address);

} // namespace Engine
