#pragma once
#include "challenges/ChallengeData.h"

namespace Engine {
class World;
}
namespace Ordova {
class WebApiConnection;

// From now on, the content host's challenges are fetched at each login.
void DownloadChallengeData(WebApiConnection &connection);
// None: there are none, or they make no sense.
std::optional<ChallengeData> DownloadedChallenges(const Engine::World &world);

} // namespace Ordova
