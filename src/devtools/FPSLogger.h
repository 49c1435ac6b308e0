#pragma once
#include "foundation/VantikBehaviour.h"
#include <string>

namespace Ordova {

// Measures how many pictures a second there are, and says so in the log, twice a minute, where it is few or
// absurdly many.
class FPSLogger : public VantikBehaviour {
public:
    static constexpr double FpsInterval = 0.5, LogInterval = 30, FirstLog = 5; // seconds
    static constexpr double FpsLowBound = 20, FpsHighBound = 500;

    std::string LogString = "FPS: {0}";

    double Fps() const { return mFps; } // of the last half second
    void LogFPS() const;
    static std::string GetPrivateRamInMB();

    void OnStart() override;
    void OnFrame() override;

private:
    double mAccum = 0, mTimeleft = FpsInterval, mFps = 0;
    int mFrames = 0;
};

} // namespace Ordova
