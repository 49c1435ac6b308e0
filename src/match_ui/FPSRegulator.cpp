#include "match_ui/FPSRegulator.h"
#include "engine/core/World.h"
#include "engine/platform/Screen.h"
#include "foundation/Localization.h"
#include "foundation/SettingsManager.h"
#include "match/MatchScreen.h"
#include "match/V2VantikGameManager.h"

namespace Ordova {
inline namespace UI {
using Pace = Engine::Screen::Pace;

void FPSRegulator::StartRegulation() {
    if (GameManager->GameSettingsManager().VideoSettings() < 1) return;
    Stop("regulation");
    mRegulationEnabled = false;
    After(RegulationStartDelay, [this] { StartRegulationCallback(); }, "regulation");
}
void FPSRegulator::StartRegulationCallback() {
    World().Get<Engine::Screen>().WantedPace = Pace::Free;
    mRegulationTimer = 0;
    mFrames = -1; // the first one only opens the window
    mRegulationEnabled = true;
}

void FPSRegulator::OnFrame() {
    if (!mRegulationEnabled) return;
    if (mRegulationTimer >= RegulationTime) return StopRegulation();
    ++mFrames;
    mRegulationTimer += World().FrameTime();
}

void FPSRegulator::StopRegulation() {
    const double average = mFrames / mRegulationTimer;
    const bool savesPower = average >= MinFpsThreshold && average < MinPowersaveFpsThreshold;
    World().Get<Engine::Screen>().WantedPace = savesPower ? Pace::Half : Pace::Usual;
    if (average < MinFpsThreshold) TryReducingSettings();
    mRegulationEnabled = false;
}

void FPSRegulator::TryReducingSettings() {
    constexpr double read = 3; // seconds
    SettingsManager &settings = GameManager->GameSettingsManager();
    const int reduced = settings.VideoSettings() - 1;
    if (reduced < 0) return;
    settings.SaveAndApplyVideoSetting(reduced);
    settings.ApplyVideoSettings(reduced);
    GameManager->Screen->SetInfoMessageNoWait(Localization::Localize("ID_QualityReduced"),
                                              Localization::Localize("ID_SetQualitySettings"), read, false);
}

void FPSRegulator::OnDestroy() { // the lobby is drawn as always
    if (auto *screen = World().Try<Engine::Screen>()) screen->WantedPace = Pace::Usual;
}

} // namespace UI
} // namespace Ordova
