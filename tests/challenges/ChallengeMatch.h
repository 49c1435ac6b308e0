#pragma once
#include "backend/UnresolvedHttpRequestManager.h"
#include "challenges/ChallengeInfoPopupPanel.h"
#include "challenges/ChallengeManager.h"
#include "challenges/ChallengeMessageBox.h"
#include "challenges/IngameChallengePanel.h"
#include "challenges/TableTasks.h"
#include "engine/storage/Files.h"
#include "match_ui/IngameUIManager.h"
#include "protocol/MatchData.h"
#include "support/MatchWorld.h"
#include "table/TableData.h"
#include "table/V2Ball.h"
#include "table/V2Cue.h"
#include <gtest/gtest.h>

// A challenge in the real match scene, without a window: the step that was asked for has been laid out and
// started.
struct ChallengeMatch : MatchWorld {
    std::shared_ptr<Ordova::ChallengeGameData> Game = std::make_shared<Ordova::ChallengeGameData>();
    Ordova::V2VantikGameManager *Match = nullptr;
    Ordova::ChallengeManager *Manager = nullptr;

    ChallengeMatch(const Ordova::ChallengeItemData &challenge, int step, int tickets = 3) {
        OrdovaService::UserItemData ticket;
        ticket.ItemData.ItemClass = OrdovaService::ItemClassType::Ticket;
        ticket.Amount = tickets;
        User().UserItems.push_back(ticket);
        Game->Steps = challenge.Steps;
        Game->LastPlayedStepIndex = step;
        Game->ChallengeItemType = OrdovaService::ChallengeItemType(challenge.ChallengeIndex);
        Connection->PlayerData->SoloChallenge = Game;
        Ordova::InstallTableTasks();
        Match = &Enter(*challenge.FixedGameType, Ordova::MatchType::SoloChallenge);
        Ordova::V2VantikGameManager::BuildTask = nullptr;
        Manager = dynamic_cast<Ordova::ChallengeManager *>(Match->Task.Get());
    }

    OrdovaService::UserData &User() { return *Connection->PlayerData->UserData; }
    Ordova::ChallengeMessageBox &Message() { return *FindComponent<Ordova::ChallengeMessageBox>(); }
    Ordova::ChallengeInfoPopupPanel &Info() { return *FindComponent<Ordova::ChallengeInfoPopupPanel>(); }
    int Tickets() { return User().GetUserTicketCount(); }

    void Press(Engine::Button &button) {
        RunFrames(30); // whatever moves has arrived
        EXPECT_TRUE(button.Object().Active());
        button.Click();
        RunFrames(30);
    }
    void Begin() { // through whatever is said before
        while (Message().IsVisible) Press(*Message().View.Ticket);
        Press(*Info().View.Start);
        EXPECT_TRUE(RunUntil([this] { return IsAsked(); }, 5));
    }
    bool IsAsked() { return Match->IsAvailableToPlay() && Match->Cue->IsCueEnabled() && !IsOver(); }
    bool IsOver() { return Message().IsVisible; }
    // Plays it to the next one, or to the end of the step.
    void Shoot(const OrdovaNetwork::HitBallData &shot) {
        Match->HitCueBall(shot);
        EXPECT_TRUE(RunUntil([this] { return IsAsked() || IsOver(); }, 60));
    }
    void Shoot(Engine::Vector3 way, double pull) {
        Shoot({Engine::Normalized(way), {0, 0, 0}, Match->Cue->PowerOf(pull)});
    }
    Engine::Vector3 PlaceOf(int ball) {
        for (const auto &object : Match->Balls)
            if (object->Find<Ordova::V2Ball>()->ID == ball) return object->Transform.Position();
        return {};
    }

    static const Ordova::ChallengeData &Content() {
        static const auto data = Ordova::ChallengeData::Read(
            Engine::ReadFile(Engine::ContentFolder() / "challenges.json").value());
        return *data;
    }
    // A challenge of so many steps, all alike.
    static Ordova::ChallengeItemData Of(Ordova::GameType game, std::map<int, Engine::Vector3> balls,
                                        int steps = 2) {
        using enum OrdovaService::ChallengeItemType;
        const auto type = Ordova::IsPool(game)                     ? Kesmor
                          : Ordova::IsSnooker(game)                ? Snooker
                          : game == Ordova::GameType::ThreeCushion ? ThreeCushion
                                                                   : Carom;
        Ordova::ChallengeItemData challenge{int(type), game, {}};
        for (auto &[id, place] : balls) place.y = Ordova::TableGeometry::Of(game).BallRadius;
        for (int i = 0; i < steps; ++i) {
            Ordova::ChallengeStepData &step = challenge.Steps.emplace_back();
            step.ChallengeIndex = int(type);
            step.StepIndex = i;
            step.TimeLimit = 60;
            step.BallPositions = balls;
            step.TargetScore = 8;
            step.TargetScoreStreak = 1;
        }
        return challenge;
    }
};
