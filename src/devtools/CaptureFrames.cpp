/*
 * Enabling makes the folder, fixes the screen's rate and starts a routine that saves one picture a
 * frame; disabling stops the routine and sets the rate back to 0.
 */
#include "devtools/CaptureFrames.h"
#include "engine/core/World.h"
#include "engine/platform/Screen.h"
#include "engine/render/Renderer.h"
#include "engine/storage/Files.h"
#include <cstdint>
#include <cstdio>
#include <filesystem>

namespace Ordova {

std::string CaptureFrames::FileName(uint64_t frame) {
    char name[40];
    // Four digits keep the names in order up to frame 9999; later numbers just get longer.
    std::snprintf(name, sizeof name, "%04llu shot.png", static_cast<unsigned long long>(frame));
    return name;
}

void CaptureFrames::OnEnable() {
    std::filesystem::create_directories(Engine::UserFolder() / Folder);
    World().Get<Engine::Screen>().RecordedRate = FrameRate;
    Start(Record(), "record");
}
void CaptureFrames::OnDisable() {
    Stop("record");
    // Tried for only, as the screen may be gone already when this is disabled.
    if (auto *screen = World().Try<Engine::Screen>()) screen->RecordedRate = 0;
}

Engine::Routine CaptureFrames::Record() {
    for (;;) {
        co_await Engine::EndOfFrame();
        const auto file = Engine::UserFolder() / Folder / FileName(World().FrameNumber());
        World().Get<Engine::Renderer>().Photograph(1).SavePng(file);
    }
}

} // namespace Ordova
