#pragma once
#include "protocol/LoginRequest.h"

namespace Engine {
class World;
}
namespace Ordova {

// A login request with what the backend's statistics want to know of this device and this client.
OrdovaService::LoginRequest DescribeDevice(const Engine::World &world);

} // namespace Ordova
