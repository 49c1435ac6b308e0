#include "devtools/V2DebugGui.h"
#include "challenges/ChallengeData.h"
#include "devtools/DebugConsole.h"
#include "devtools/DebugOptions.h"
#include "devtools/Hotkeys.h"
#include "devtools/TestClientIngame.h"
#include "engine/storage/PreferenceStore.h"
#include "views/DebugRow.h"
#include "views/DebugTool.h"
#include <algorithm>
#include <cstdlib>

namespace Ordova {
namespace {
const std::vector<std::string> Rooms{"RerIravuv", "Cue Inspector (unavailable)"};
const std::vector<std::string> Games{"8Ball", "Snooker", "Carom", "Nineball", "3 Cushion"};
const std::vector<std::string> MatchTypes{"Practice",
                                          "Versus AI",
                                          "Tutorial",
                                          "Hotseat",
                                          "Normal P1 (unavailable)",
                                          "Normal P2 (unavailable)",
                                          "Challenge",
                                          "Challenge Editor"};
const std::vector<std::string> ChallengeTypes{"Kesmor",  "Tundrel", "Vantik",
                                              "Snooker", "Carom",   "Three Cushion"};
} // namespace

void V2DebugGui::OnCreate() {
    LoadPreferences();
    AddChoice("Room", Rooms, mSelectedRoom);
    AddChoice("Game", Games, mSelectedGame);
    AddChoice("Match", MatchTypes, mSelectedMatchType);
    AddChoice("Challenge", ChallengeTypes, mSelectedChallengeType);
    View.Step->SetText("1");
    ShowStart();
    AddOptions();
    View.Start->Clicked.Add(this, &V2DebugGui::StartMatch);
    View.Close->Clicked.Add(this, &V2DebugGui::Toggle);
    View.Command->Entered.Add(Engine::Ref<Engine::Component>(this), [this](const std::string &line) {
        View.Answer->SetText(World().Get<DebugConsole>().Run(line));
        View.Command->SetText("");
    });
    World().Get<DebugConsole>().Register("SetFpsLimit",
                                         "Sets whether the frame rate limit is. -1 = platform default",
                                         [this](int pictures) { SetFpsLimit(pictures); });
}

void V2DebugGui::OnFrame() {
    if (Hotkeys(World()).Pressed('`')) Toggle();
}

// ---- What it lists ----

void V2DebugGui::AddChoice(const char *name, const std::vector<std::string> &choices, int &selection) {
    const Views::DebugRow row(View.Match->Object());
    const auto step = [this, row, &choices, &selection](int way) {
        selection = (selection + way + int(choices.size())) % int(choices.size());
        row.Value->SetText(choices[size_t(selection)]);
        ShowStart();
    };
    row.Name->SetText(name);
    row.Apply->Object().SetActive(false);
    row.Less->Clicked.Add(Engine::Ref<Engine::Component>(this), [step] { step(-1); });
    row.More->Clicked.Add(Engine::Ref<Engine::Component>(this), [step] { step(1); });
    selection = std::clamp(selection, 0, int(choices.size()) - 1); // as the preferences had it
    step(0);
}

void V2DebugGui::AddOptions() {
    for (const DebugOptions::Option &option : World().Get<DebugOptions>().Options()) {
        const Views::DebugRow row(View.Options->Object());
        const auto set = [row, option](int value) {
            value = std::clamp(value, option.Least, option.Most);
            option.SetValue(value);
            row.Value->SetText(option.Names.empty() ? std::to_string(value) : option.Names[size_t(value)]);
        };
        row.Name->SetText(option.Category);
        set(option.Value());
        const Engine::Ref<Engine::Component> self = this;
        row.Less->Clicked.Add(self, [set, option] { set(option.Value() - option.Step); });
        row.More->Clicked.Add(self, [set, option] { set(option.Value() + option.Step); });
        row.Apply->Clicked.Add(self, option.Apply);
    }
}

void V2DebugGui::AddTool(const std::string &name, std::function<void(bool)> run) {
    const Views::DebugTool tool(View.Tools->Object());
    tool.Name->SetText(name);
    tool.On->Changed.Add(Engine::Ref<Engine::Component>(this), run);
    mTools.push_back({tool.On, std::move(run)});
}
void V2DebugGui::RunTools() {
    for (const Tool &tool : mTools)
        if (tool.Switch->On) tool.Run(true);
}

void V2DebugGui::SetFpsLimit(int pictures) {
    DebugOptions::LimitFrameRate(World(), pictures);
}

// ---- The match ----

void V2DebugGui::ShowStart() {
    const Kind kind = Kind(mSelectedMatchType);
    View.Start->Interactable = mSelectedRoom == 0 && kind != Kind::NormalP1 && kind != Kind::NormalP2;
}

OrdovaService::ChallengeItemType V2DebugGui::ChallengeType() const {
    return OrdovaService::ChallengeItemType(mSelectedChallengeType + 1); // the first one is practice
}
GameType V2DebugGui::GetChallengeGameType() const {
    return GameOf(ChallengeType());
}

void V2DebugGui::StartMatch() {
    static constexpr GameType games[] = {GameType::EightBall, GameType::Snooker, GameType::Carom,
                                         GameType::NineBall, GameType::ThreeCushion};
    static constexpr MatchType types[] = {MatchType::Practice, MatchType::VersusAI, MatchType::Tutorial,
                                          MatchType::Hotseat};
    SavePreferences();
    TestClientIngame->ChallengeItemType = ChallengeType();
    TestClientIngame->ChallengeEditorActive = Kind(mSelectedMatchType) == Kind::ChallengeEditor;
    if (Kind(mSelectedMatchType) == Kind::Challenge) {
        const int step = std::atoi(View.Step->Written().c_str());
        if (!TestClientIngame->PlayChallenge(TestClientIngame->ChallengeItemType, step))
            return View.Answer->SetText("The file has no such step.");
    } else if (TestClientIngame->ChallengeEditorActive) {
        TestClientIngame->EnterTrial(GetChallengeGameType(), MatchType::Practice);
    } else {
        TestClientIngame->EnterTrial(games[mSelectedGame], types[mSelectedMatchType]);
    }
    TestClientIngame->GameManager = nullptr; // that match is over
    View.Root->Object().SetActive(false);
}

// ---- What it remembers ----

void V2DebugGui::SavePreferences() const {
    auto &store = World().Get<Engine::PreferenceStore>();
    store.SetInt("RoomSelection", mSelectedRoom);
    store.SetInt("GameSelection", mSelectedGame);
    store.SetInt("MatchTypeSelection", mSelectedMatchType);
    store.SetText("ClientIp", mIp);
    store.SetText("ClientPort", mPort);
    store.Save();
}
void V2DebugGui::LoadPreferences() {
    const auto &store = World().Get<Engine::PreferenceStore>();
    mSelectedRoom = int(store.Int("RoomSelection"));
    mSelectedGame = int(store.Int("GameSelection"));
    mSelectedMatchType = int(store.Int("MatchTypeSelection"));
    mIp = store.Text("ClientIp", "localhost");
    mPort = store.Text("ClientPort", "80");
}

} // namespace Ordova
