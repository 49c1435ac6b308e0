#pragma once
#include "engine/ui/Switch.h"
#include "foundation/MatchKinds.h"
#include "foundation/VantikBehaviour.h"
#include "protocol/ChallengeProgress.h"
#include "views/Debug.h"
#include <functional>
#include <string>
#include <vector>

namespace Ordova {
class TestClientIngame;

// The developer's panel: starts any match from anywhere, lists the options and the tools, and takes commands.
// The key ` opens it, and so does the button "Dev" in a match.
class V2DebugGui : public VantikBehaviour {
public:
    Views::Debug View;
    Engine::Ref<Ordova::TestClientIngame> TestClientIngame;

    enum class Kind { Practice, VersusAI, Tutorial, Hotseat, NormalP1, NormalP2, Challenge, ChallengeEditor };

    void Toggle() { View.Root->Object().SetActive(!IsOpen()); }
    bool IsOpen() const { return View.Root->Object().ActiveSelf(); }
    void AddTool(const std::string &name, std::function<void(bool)> run);
    void RunTools(); // once more, those that are on: there is a new match

    void SavePreferences() const;
    void LoadPreferences();
    GameType GetChallengeGameType() const; // of the chosen challenge
    void SetFpsLimit(int pictures);

    void OnCreate() override;
    void OnFrame() override;

private:
    void AddChoice(const char *name, const std::vector<std::string> &choices, int &selection);
    void AddOptions();
    OrdovaService::ChallengeItemType ChallengeType() const;
    void ShowStart();
    void StartMatch();

    int mSelectedRoom = 0, mSelectedGame = 0, mSelectedMatchType = 0, mSelectedChallengeType = 0;
    std::string mIp, mPort; // of a game server
    struct Tool {
        Engine::Ref<Engine::Switch> Switch;
        std::function<void(bool)> Run;
    };
    std::vector<Tool> mTools;
};

} // namespace Ordova
