#pragma once
#include "foundation/MatchKinds.h"
#include "foundation/VantikBehaviour.h"
#include "match/Forward.h"
#include "protocol/ChallengeProgress.h"
#include "views/TestClient.h"
#include <functional>
#include <memory>

namespace Ordova {
class FreeDebugCam;
class V2DebugGui;
inline namespace UI {
class IngameUIManager;
struct ChallengeGameData;
} // namespace UI

// Drives a match from the keyboard, and plays the steps of the challenge file in the data folder. Outlives
// the matches: EnterMatch ties it to each.
class TestClientIngame : public VantikBehaviour {
public:
    Engine::Ref<V2DebugGui> DebugGUI;
    std::function<void()> SwitchFullScreen;

    // Of the running match.
    Engine::Ref<V2VantikGameManager> GameManager;
    Engine::Ref<Ordova::IngameUIManager> IngameUIManager;
    Views::TestClient View;
    bool UIEnabled = true; // the match's interface is shown

    OrdovaService::ChallengeItemType ChallengeItemType =
        OrdovaService::ChallengeItemType::Kesmor;                // under test
    std::shared_ptr<ChallengeGameData> CurrentChallengeGameData; // what was read from the file
    bool ChallengeEditorActive = false;                          // no hotkeys meanwhile

    void EnterMatch(); // the scene of a match was loaded

    void ToggleWanderCam();
    void DisableCue();
    void ToggleUI();
    void ToggleFullScreen() { SwitchFullScreen(); }
    void ToggleTestClientFreeCam();
    void ApplyVideoSetting(int quality);

    // Reads the step, counted from 1, of that challenge. False: the file has none.
    bool InitTestClientChallengeData(OrdovaService::ChallengeItemType type, int step);
    bool PlayChallenge(OrdovaService::ChallengeItemType type, int step); // and enters its match
    void EnterTrial(GameType gameType, MatchType matchType);             // a match that doesn't count
    void InitTestClientChallengeEditor(); // if it is active, and there is none yet
    void EndChallenge(bool success);      // back to the game's beginning

    void OnStart() override;
    void OnFrame() override;

private:
    void ProcessHotkeys();

    Engine::Ref<FreeDebugCam> mFreeCam;
};

} // namespace Ordova
