#pragma once
#include "backend/ServerFile.h"

namespace OrdovaServer {

// The one server of a user: keeps its world in the folder, and serves until nobody has needed it for a
// minute. An idle server of another build makes room for this one.
OrdovaService::ServerEnd ServeAtHome(const std::filesystem::path &folder, const std::string &build);

} // namespace OrdovaServer
