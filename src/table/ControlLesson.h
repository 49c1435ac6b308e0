#pragma once

namespace Ordova {

// Which lesson about the controls plays, and what it does to cue, cameras and power bar.
struct ControlLesson {
    bool IsCameraTutorialPlaying = false; // the axes below turn the view in the player's place
    double SimulatedAxisX = 0, SimulatedAxisY = 0;
    bool IsFocusCameraTutorialPlaying = false;
    bool IsPowerBarTutorialPlaying = false;
    bool LockCameraYAxisSnookerTutorial = true; // a lesson holds the view's height
};

} // namespace Ordova
