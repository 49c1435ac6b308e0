#include "match_ui/FPSRegulator.h"
#include "foundation/SettingsManager.h"
#include "support/MatchWorld.h"

using namespace Ordova;
using Pace = Engine::Screen::Pace;

TEST(FPSRegulator, SettlesForWhatTheDeviceCanDraw) {
    MatchWorld match;
    match.Enter(GameType::EightBall, MatchType::Practice);
    auto &regulator = *match.FindComponent<FPSRegulator>();
    SettingsManager &settings = *match.Connection->SettingsManager;
    const struct {
        double PicturesASecond;
        int Before, After; // of the video setting
        Pace Then;
    } cases[] = {
        {20, 2, 1, Pace::Usual}, {40, 2, 2, Pace::Half}, {60, 1, 1, Pace::Usual}, {20, 0, 0, Pace::Usual}};
    for (const auto &[picturesASecond, before, after, then] : cases) {
        settings.SaveAndApplyVideoSetting(before);
        regulator.StartRegulation();
        match.Run(1);
        regulator.StartRegulation(); // begins anew
        match.Run(FPSRegulator::RegulationStartDelay - 0.5);
        EXPECT_NE(match.Screen.WantedPace, Pace::Free);
        match.Run(0.6);
        EXPECT_EQ(match.Screen.WantedPace == Pace::Free, before > 0);
        match.Run(FPSRegulator::RegulationTime + 0.5, 1 / picturesASecond);
        EXPECT_EQ(settings.VideoSettings(), after) << picturesASecond;
        EXPECT_EQ(match.Screen.WantedPace, then) << picturesASecond;
    }
}
