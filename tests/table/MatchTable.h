#pragma once
#include "backend/WebApiConnection.h"
#include "engine/input/Input.h"
#include "engine/math/Random.h"
#include "engine/physics/PhysicsScene.h"
#include "engine/platform/Screen.h"
#include "engine/storage/Files.h"
#include "engine/storage/PreferenceStore.h"
#include "engine/ui/Interface.h"
#include "engine/ui/LayoutLibrary.h"
#include "foundation/CrossPlatformInput.h"
#include "match/MatchScene.h"
#include "match/V2VantikGameManager.h"
#include "protocol/UserData.h"
#include "startup/MatchSceneBuilder.h"
#include "support/TestWorld.h"
#include "table/V2Ball.h"
#include "table/V2CameraManager.h"
#include "table/V2Cue.h"
#include "table/V2CueBall.h"
#include "views/Kinds.h"
#include <algorithm>
#include <unistd.h>

// A real match without a window or an interface, from the moment in which somebody may aim.
struct MatchTable : TestWorld {
    Engine::Screen Screen{*this, 1920, 1080};
    Engine::Input Input{*this};
    Engine::PhysicsScene Physics{*this};
    Engine::LayoutLibrary Library{Engine::ContentFolder() / "layouts"};
    Engine::Interface Interface{*this, Input, Screen};
    const std::string StoreFile = testing::TempDir() + "match-table-" + std::to_string(getpid()) + ".json";
    Engine::PreferenceStore Store{StoreFile};
    Ordova::WebApiConnection &Connection;
    Ordova::V2VantikGameManager *Match = nullptr;

    explicit MatchTable(Ordova::GameType game, Ordova::MatchType type = Ordova::MatchType::Practice)
        : Connection(Connect()) {
        Engine::Random::Seed(1);
        Ordova::RegisterMatchScenes(Scenes);
        Ordova::EnterLocalMatch(Connection, game, type);
        for (int i = 0; i < 600 && !(Match && Match->IsGameStarted && Match->IsAvailableToPlay()); ++i) {
            RunFrames(1);
            Match = FindComponent<Ordova::V2VantikGameManager>();
        }
        RunFrames(2);
    }

    ~MatchTable() {
        Store.Save();
        std::remove(StoreFile.c_str());
    }

    Ordova::V2Cue &Cue() { return *Match->Cue; }
    Ordova::V2CameraManager &Cameras() { return *Match->GameCameraManager; }
    Engine::SceneObject &Ball(const std::string &name) {
        for (auto &ball : Match->Balls)
            if (ball->Name == name) return *ball;
        throw std::out_of_range(name);
    }
    void TakeAwayAllBut(const std::vector<std::string> &names) {
        for (auto &ball : Match->Balls)
            if (!std::ranges::count(names, ball->Name))
                ball->Find<Ordova::V2Ball>()->MakeInactive(Ordova::BallState::Out);
        RunFrames(2);
    }
    void Place(const std::string &name, double x, double z) {
        auto &ball = *Ball(name).Find<Ordova::V2Ball>();
        ball.Sync({{x, ball.Radius(), z}, Engine::NoRotation, Ordova::BallState::OnTable});
        RunFrames(2);
    }
    void AimAlong(double yaw) {
        Cameras().SetCueCameraOrbitSyncX(yaw);
        RunFrames(2);
    }
    // From, to and back are shares of the screen from its lower left corner.
    void Drag(Engine::Vector2 from, Engine::Vector2 to, double seconds, double frame = 1 / 60.) {
        const Engine::Vector2 size(Screen.Width(), Screen.Height());
        Input.ReportTouch(0, Engine::TouchPhase::Began, from * size);
        Frame(frame);
        for (double t = frame; t < seconds + frame / 2; t += frame) {
            Input.ReportTouch(0, Engine::TouchPhase::Moved, (from + (to - from) * (t / seconds)) * size);
            Frame(frame);
        }
        Input.ReportTouch(0, Engine::TouchPhase::Ended, to * size);
        Frame(frame);
    }

private:
    Ordova::WebApiConnection &Connect() {
        Provide(Store);
        Provide(Library);
        Views::AddKinds(Library);
        Ordova::CrossPlatformInput::Connect(*this);
        return Root().Child("WebConnection").Add<Ordova::WebApiConnection>();
    }
};
