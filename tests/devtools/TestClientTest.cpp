#include "challenges/ChallengeManager.h"
#include "challenges/TableTasks.h"
#include "devtools/BallCollisionTest.h"
#include "devtools/ChallengeEditor.h"
#include "devtools/ChallengeEditorPanel.h"
#include "devtools/ChallengeFile.h"
#include "devtools/DebugObjects.h"
#include "devtools/FreeDebugCam.h"
#include "devtools/TestClientIngame.h"
#include "devtools/V2DebugGui.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Switch.h"
#include "engine/ui/Text.h"
#include "foundation/SettingsManager.h"
#include "match/V2StateManager.h"
#include "match_ui/IngameUIManager.h"
#include "protocol/MatchData.h"
#include "support/MatchWorld.h"
#include "table/SynchronizedRenderObject.h"
#include "table/V2AimHelper.h"
#include "table/V2Ball.h"
#include "table/V2CameraManager.h"
#include "table/V2Cue.h"
#include "table/V2CueBall.h"
#include <cmath>
#include <filesystem>
#include <gmock/gmock.h>
#include <map>
#include <string>
#include <utility>
#include <vector>

using namespace Ordova;
using Engine::KeyOf;

namespace {
// A match with the developer's tools, and a data folder of its own.
struct DeveloperMatch : MatchWorld {
    std::filesystem::path Folder = File.string() + "-data", FolderBefore = Engine::UserFolder();
    int FullScreenSwitches = 0;
    TestClientIngame *Client = nullptr;
    V2VantikGameManager *Match = nullptr;

    explicit DeveloperMatch(GameType game = GameType::EightBall, bool isEditor = false) {
        Engine::SetUserFolder(Folder);
        InstallTableTasks();
        DebugObjects::Make(*this, [this] { ++FullScreenSwitches; });
        Client = FindComponent<TestClientIngame>();
        Client->ChallengeEditorActive = isEditor;
        Client->ChallengeItemType = game == GameType::Carom ? OrdovaService::ChallengeItemType::Carom
                                                            : OrdovaService::ChallengeItemType::Kesmor;
        Match = &Enter(game, MatchType::Practice);
        EXPECT_TRUE(RunUntil([this] { return Match->Cue->IsCueEnabled(); }, 10));
    }
    ~DeveloperMatch() {
        Clear();
        V2VantikGameManager::BuildTask = nullptr;
        Engine::SetUserFolder(FolderBefore);
        std::filesystem::remove_all(Folder);
    }
    void Press(std::initializer_list<Engine::Key> keys) {
        for (const Engine::Key key : keys) Input.ReportKey(key, true);
        RunFrames(1);
        for (const Engine::Key key : keys) Input.ReportKey(key, false);
        RunFrames(1);
    }
    std::vector<Engine::Text *> TextsThatSay(const std::string &words) {
        std::vector<Engine::Text *> texts;
        Root().FindAll(texts);
        std::erase_if(texts, [&](const Engine::Text *text) { return text->Shown() != words; });
        return texts;
    }
    bool IsInterfaceShown() {
        return FindComponent<IngameUIManager>()->rectTransform<Engine::Canvas>()->Alpha > 0;
    }
    std::map<int, Engine::Vector3> BallsOnTable() {
        std::map<int, Engine::Vector3> balls;
        for (const auto &object : FindComponent<V2VantikGameManager>()->Balls)
            if (const auto &ball = *object->Find<V2Ball>(); ball.State() == BallState::OnTable)
                balls[ball.ID] = object->Transform.Position();
        return balls;
    }
};

void ExpectNear(const std::map<int, Engine::Vector3> &balls, const std::map<int, Engine::Vector3> &expected) {
    std::vector<int> there, wanted;
    for (const auto &[id, place] : balls) there.push_back(id);
    for (const auto &[id, place] : expected) wanted.push_back(id);
    ASSERT_EQ(there, wanted);
    for (const auto &[id, place] : expected) {
        EXPECT_LT(Engine::Length(balls.at(id) - place), 0.05) << id;
    }
}
} // namespace

TEST(TestClient, KeysDriveAMatch) {
    DeveloperMatch world;
    V2CameraManager &cameras = *world.Match->GameCameraManager;
    const Engine::SceneObject &cue = world.Match->Cue->RenderedCue->Object();

    world.Press({KeyOf('8'), KeyOf('Z')}); // the first one counts
    EXPECT_FALSE(world.IsInterfaceShown());
    EXPECT_NE(world.Connection->SettingsManager->VideoSettings(), 0);
    world.Press({KeyOf('8')});
    EXPECT_TRUE(world.IsInterfaceShown());
    int changes = 0; // in what the running match draws
    world.Connection->SettingsManager->VideoSettingsChanged.Add([&] { ++changes; });
    for (const auto &[key, quality] : {std::pair('Z', 0), std::pair('X', 1), std::pair('C', 2)}) {
        world.Press({KeyOf(key)});
        EXPECT_EQ(world.Connection->SettingsManager->VideoSettings(), quality);
        EXPECT_EQ(changes, quality + 1);
    }

    world.Press({KeyOf('7')});
    EXPECT_FALSE(cue.Active() || world.Match->Cue->AimHelperLine->Enabled());
    world.Press({KeyOf('7')});
    EXPECT_TRUE(cue.Active() && world.Match->Cue->AimHelperLine->Enabled());

    world.Press({KeyOf('0')});
    EXPECT_EQ(cameras.ManagerState(), V2CamManagerState::Wander);
    world.Press({KeyOf('0')});
    EXPECT_TRUE(world.RunUntil([&] { return cameras.ManagerState() == V2CamManagerState::Aim; }, 10));
    EXPECT_TRUE(world.Match->Cue->IsCueEnabled());

    world.Press({KeyOf('9')});
    EXPECT_EQ(world.FullScreenSwitches, 1);
}

TEST(FreeDebugCam, TheCueStandsStillWhileItFlies) {
    DeveloperMatch world;
    auto &camera = *world.FindComponent<FreeDebugCam>();
    world.Press({Engine::Key::LeftAlt});
    ASSERT_TRUE(camera.IsOn());
    const Engine::Vector3 aim = world.Match->Cue->ForceDirection, place = camera.transform().Position();
    world.Input.ReportTouch(0, Engine::TouchPhase::Began, {900, 500});
    world.RunFrames(1);
    for (int i = 0; i < 10; ++i) {
        world.Input.ReportTouch(0, Engine::TouchPhase::Moved, {900 + 20 * i, 500});
        world.RunFrames(1);
    }
    world.Input.ReportTouch(0, Engine::TouchPhase::Ended, {1080, 500});
    EXPECT_NEAR(camera.transform().EulerAngles().y, 18, 1e-6); // 180 pixels to the right
    world.Input.ReportKey(KeyOf('W'), true);
    world.Run(1);
    world.Input.ReportKey(KeyOf('W'), false);
    EXPECT_GT(Engine::Length(camera.transform().Position() - place), 0.5);
    EXPECT_LT(Engine::Length(world.Match->Cue->ForceDirection - aim), 1e-9);
    world.Press({Engine::Key::LeftAlt});
    EXPECT_FALSE(camera.IsOn());
    EXPECT_TRUE(CrossPlatformInput::IsGameplayInputEnabled());

    world.Press({Engine::Key::LeftAlt});
    EXPECT_FALSE(CrossPlatformInput::IsGameplayInputEnabled());
    world.Scenes.Unload(MatchSceneName);
    world.RunFrames(1);
    EXPECT_TRUE(CrossPlatformInput::IsGameplayInputEnabled()); // other scenes have the player's hands again
}

TEST(FreeDebugCam, GoesThroughAllTables) {
    DeveloperMatch world;
    world.Press({Engine::Key::LeftAlt});
    std::vector<size_t> balls;
    for (int i = 0; i < 6; ++i) {
        world.Press({KeyOf(',')});
        world.Run(0.2);
        balls.push_back(world.Match->Balls.size());
    }
    EXPECT_THAT(balls, testing::ElementsAre(16, 22, 3, 10, 0, 16));
}

TEST(BallCollisionTest, MeasuresACut) {
    DeveloperMatch world;
    for (const auto &object : world.Match->Balls) {
        auto &ball = *object->Find<V2Ball>();
        if (ball.ID > 1)
            ball.MakeInactive(BallState::Out);
        else
            ball.Sync({{8. * ball.ID, 0.5, 0.5 * ball.ID}, ball.LandingRotation, BallState::OnTable});
    }
    auto &bench = world.Match->WhiteBall->Object().Add<BallCollisionTest>();
    const V2CameraType camera = world.Match->GameCameraManager->CurrentCameraType();
    world.Match->GameCameraManager->SetCueCameraOrbitSyncX(90);
    world.Run(1);
    world.Press({KeyOf('1')});
    EXPECT_TRUE(bench.TestRunning());
    EXPECT_TRUE(world.RunUntil([&] { return !bench.TestRunning(); }, 10));
    world.Press({KeyOf('2')});
    EXPECT_EQ(world.Match->GameCameraManager->CurrentCameraType(), camera); // these keys are the bench's now
    ASSERT_EQ(bench.Data.size(), 1u);
    const double radius = world.Match->WhiteBall->GetRadius();
    EXPECT_NEAR(bench.Data[0].AimAngleData, std::asin(0.5 / (2 * radius)) * Engine::RadiansToDegrees, 0.5);
    EXPECT_GT(bench.Data[0].AngleAfterCollisionData, 15);
    EXPECT_LT(bench.Data[0].AngleAfterCollisionData, 75);
    EXPECT_GT(bench.Data[0].CollisionVelocityMagnitudeData, 10);
}

TEST(TestPositionSetter, APottedBallComesBack) {
    DeveloperMatch world;
    auto &ball = *world.Match->Balls[5]->Find<V2Ball>();
    const auto before = world.BallsOnTable();
    for (const Engine::Ref<Engine::Text> name : world.TextsThatSay("Remember places: K"))
        name->Object().Parent()->FindBelow<Engine::Switch>()->SetOn(true);
    ball.MakeInactive(BallState::Pocketed);
    world.Run(0.5);
    EXPECT_EQ(world.BallsOnTable().size(), 15u);
    world.Press({KeyOf('K')});
    world.Run(0.5);
    ExpectNear(world.BallsOnTable(), before);
}

TEST(ChallengeEditor, WhatIsLaidOutAndSavedIsPlayed) {
    DeveloperMatch world(GameType::EightBall, true);
    ASSERT_TRUE(world.RunUntil([&] { return world.FindComponent<ChallengeEditorPanel>(); }, 5));
    auto &form = *world.FindComponent<ChallengeEditorPanel>();
    const ChallengeItemData first = *world.FindComponent<ChallengeEditor>()->Challenge();
    world.Run(1);
    ExpectNear(world.BallsOnTable(), first.Steps[0].BallPositions); // the first step lies there

    const std::map<int, Engine::Vector3> layout{{0, {-5, 0.5, 1}}, {9, {6, 0.5, -2}}};
    form.SelectStep(int(first.Steps.size()));
    EXPECT_EQ(form.View.ChallengeSteps->Shown(), "New Step(" + std::to_string(first.Steps.size() + 1) + ")");
    world.Run(1);
    EXPECT_EQ(world.BallsOnTable().size(), 16u);
    for (const auto &object : world.Match->Balls) {
        auto &ball = *object->Find<V2Ball>();
        if (layout.count(ball.ID))
            ball.Sync({layout.at(ball.ID), ball.LandingRotation, BallState::OnTable});
        else
            ball.MakeInactive(BallState::Pocketed);
    }
    world.Run(1);
    form.SelectBall(4);
    form.PutBall(true);
    world.Run(1);
    EXPECT_EQ(world.BallsOnTable().size(), 3u);
    form.PutBall(false);
    world.Run(1);
    form.View.TimeLimitInput->SetText("12.5");
    EXPECT_FALSE(form.OnSaveButtonClicked());
    EXPECT_FALSE(std::filesystem::exists(ChallengeFile::Path()));
    form.View.TimeLimitInput->SetText("30");
    form.View.TryButton->Click();
    world.RunFrames(2);

    ASSERT_TRUE(world.RunUntil([&] { return world.FindComponent<ChallengeManager>(); }, 10));
    world.Run(2);
    EXPECT_TRUE(world.Connection->PlayerData->MatchData->IsTrial);
    const auto &manager = *world.FindComponent<ChallengeManager>();
    EXPECT_EQ(manager.ChallengeStep().StepIndex, int(first.Steps.size()));
    EXPECT_EQ(manager.TimeLeft, 39);
    ExpectNear(world.BallsOnTable(), layout);
}

TEST(ChallengeEditor, SavesOnlyWhatCanBePlayed) {
    using enum OrdovaService::ChallengeItemType;
    const ChallengeData game = *ChallengeFile::Read();
    const std::map<int, Engine::Vector3> two{{0, {-5, 0.5, 1}}, {3, {6, 0.5, -2}}}, alone{{0, {-5, 0.5, 1}}};
    const struct {
        OrdovaService::ChallengeItemType Type;
        ChallengePanelSaveData Step;
        const char *Fault;
    } cases[] = {
        {Kesmor, {.StepIndex = 1, .TimeLimit = 20, .BallPositions = two}, ""},
        {Kesmor, {.StepIndex = 1, .TimeLimit = 0, .BallPositions = two}, "no time"},
        {Kesmor, {.StepIndex = 1, .TimeLimit = 20, .BallPositions = alone}, "no ball to play at"},
        {Snooker, {.StepIndex = 1, .TimeLimit = 20, .BallPositions = two}, "nothing to do"},
        {Snooker, {.StepIndex = 1, .TimeLimit = 20, .TargetScore = 1, .BallPositions = two}, ""},
        {Carom,
         {.StepIndex = 1, .TimeLimit = 20, .ScoreStreak = 1, .BallPositions = two},
         "carom is played with three balls"},
        {Tundrel, {.StepIndex = 0, .TimeLimit = 20, .BallPositions = two}, "the file has no such challenge"}};
    for (const auto &[type, step, fault] : cases) {
        ChallengeData changed = game;
        EXPECT_EQ(ChallengeEditor::SaveStep(changed, type, step), fault);
        if (*fault) {
            EXPECT_EQ(changed.Write(), game.Write());
            continue;
        }
        const auto &before = game.Find(type)->Steps, &after = changed.Find(type)->Steps;
        ASSERT_EQ(after.size(), before.size());
        EXPECT_EQ(after[1].TimeLimit, 20);
        EXPECT_EQ(after[2].BallPositions, before[2].BallPositions);
    }
}
