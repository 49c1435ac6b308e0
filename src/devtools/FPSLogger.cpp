/*
 * Averages the frame rate over half-second windows and, on a timer of its own, logs the latest
 * average with the memory in use if it is out of bounds.
 */
#include "devtools/FPSLogger.h"
#include "engine/core/World.h"
#include "engine/storage/Files.h"
#include "foundation/FormatText.h"
#include "foundation/Logger.h"
#include <cstdio>
#include <sstream>
#include <unistd.h>

namespace Ordova {

void FPSLogger::OnStart() {
    Every(FirstLog, LogInterval, [this] { LogFPS(); });
}

void FPSLogger::OnFrame() {
    if (World().FrameTime() <= 0) return; // paused
    mTimeleft -= World().FrameTime();
    mAccum += 1 / World().RealFrameTime();
    ++mFrames;
    if (mTimeleft > 0) return;
    // The mean of the single rates, not frames by time: frames of 10 and 40 ms count as 100 and 25
    // and give 62.5.
    mFps = mAccum / mFrames;
    mAccum = mFrames = 0;
    mTimeleft = FpsInterval;
}

void FPSLogger::LogFPS() const {
    if (mFps >= FpsLowBound && mFps <= FpsHighBound) return;
    Logger::Log(FormatText(LogString, int(mFps)) + " RAM: " + GetPrivateRamInMB());
}

std::string FPSLogger::GetPrivateRamInMB() {
    constexpr double bytesInMB = 1048576;
    long whole = 0, resident = 0; // pages
    // The second number is the resident pages: 25600 of 4096 bytes print as "100.000". If the file
    // can't be read, it stays 0.
    std::istringstream(Engine::ReadFile("/proc/self/statm").value_or("")) >> whole >> resident;
    char text[32];
    std::snprintf(text, sizeof text, "%.3f", double(resident) * double(sysconf(_SC_PAGESIZE)) / bytesInMB);
    return text;
}

} // namespace Ordova
