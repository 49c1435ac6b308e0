#pragma once
#include "foundation/BackendTypes.h"

namespace OrdovaServer {
class Visit;

// The player has watched a video. Refuses what comes too soon or too often. Subjects call it that reward a
// video with something of their own: a spin, a game, another try.
void CountVideo(Visit &visit, Ordova::VideoAdType type);

} // namespace OrdovaServer
