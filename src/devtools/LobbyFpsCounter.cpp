#include "devtools/LobbyFpsCounter.h"
#include "devtools/DebugConsole.h"
#include "devtools/FPSLogger.h"
#include "engine/core/World.h"
#include "engine/ui/Text.h"
#include <cmath>
#include <string>

namespace Ordova {

void LobbyFpsCounter::OnStart() {
    World().Get<DebugConsole>().Register("ShowFps", "Shows fps. 0=disabled, 1=enabled",
                                         [this](int shown) { ShowFps(shown); });
}
void LobbyFpsCounter::OnDestroy() {
    if (auto *console = World().Try<DebugConsole>()) console->Unregister("ShowFps");
}

void LobbyFpsCounter::ShowFps(int shown) {
    if (FpsCounter) FpsCounter->Object().SetActive(shown == 1);
}

void LobbyFpsCounter::OnFrame() {
    if (!FpsCounter || !FpsCounter->Object().ActiveSelf()) return;
    const double fps = World().FindComponent<FPSLogger>()->Fps();
    FpsCounter->SetText(std::to_string(std::lround(fps)) + " FPS");
}

} // namespace Ordova
