#pragma once
#include "foundation/VantikBehaviour.h"
#include <cstdint>
#include <string>

namespace Ordova {

// Saves every picture to a folder below the data folder, numbered, as long as it is enabled. The game's time
// goes by pictures meanwhile, so that they make a smooth film however long each takes.
class CaptureFrames : public VantikBehaviour {
public:
    std::string Folder = "ScreenshotFolder";
    int FrameRate = 60; // pictures of a second

    static std::string FileName(uint64_t frame); // "0007 shot.png"

    void OnEnable() override;
    void OnDisable() override;

private:
    Engine::Routine Record();
};

} // namespace Ordova
