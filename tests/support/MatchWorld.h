#pragma once
#include "backend/WebApiConnection.h"
#include "engine/input/Input.h"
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
#include "views/Kinds.h"
#include <filesystem>
#include <unistd.h>

// The whole match scene without a window: real table, physics, judge and states, with a clock driven by hand.
struct MatchWorld : TestWorld {
    std::filesystem::path File =
        std::filesystem::temp_directory_path() / ("match-preferences-" + std::to_string(getpid()));
    Engine::PreferenceStore Store{File};
    Engine::Screen Screen{*this};
    Engine::Input Input{*this};
    Engine::PhysicsScene Physics{*this};
    Engine::LayoutLibrary Layouts{Engine::ContentFolder() / "layouts"};
    Engine::Interface Interface{*this, Input, Screen};
    Ordova::WebApiConnection *Connection = nullptr;

    MatchWorld() {
        Provide(Store);
        Provide(Layouts);
        Views::AddKinds(Layouts);
        Ordova::CrossPlatformInput::Connect(*this);
        Ordova::RegisterMatchScenes(Scenes);
        Connection = &Root().Child("WebConnection").Add<Ordova::WebApiConnection>();
        Connection->PlayerData->UserData->XP = 1000; // no beginner, who needn't place the cue ball
    }
    ~MatchWorld() {
        Clear();
        std::filesystem::remove(File);
    }

    Ordova::V2VantikGameManager &Enter(Ordova::GameType game, Ordova::MatchType kind,
                                       bool isOpponentFromDatabase = false) {
        Ordova::EnterLocalMatch(*Connection, game, kind, isOpponentFromDatabase);
        RunFrames(1);
        auto *match = FindComponent<Ordova::V2VantikGameManager>();
        for (int i = 0; i < 600 && !match->IsGameStarted; ++i) Frame(1 / 60.);
        return *match;
    }
    template <class Condition>
    bool RunUntil(Condition done, double seconds) {
        for (double t = 0; t < seconds; t += 1 / 60.) {
            if (done()) return true;
            Frame(1 / 60.);
        }
        return done();
    }
};
