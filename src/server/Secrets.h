#pragma once
#include <string>

namespace OrdovaServer {

std::string RandomText(int digits); // hexadecimal, unforeseeable: for tokens
std::string RandomGuid();
int RandomBelow(int limit); // 0 .. limit - 1

} // namespace OrdovaServer
