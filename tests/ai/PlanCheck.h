#pragma once
#include "ai/ComputerMatch.h"
#include "engine/math/Random.h"
#include "match/rules/CommonRules.h"
#include "table/TableGeometry.h"
#include "table/V2Ball.h"

// One shot of the computer from a random layout, in general without a miss: does it come true?
struct PlanCheck {
    bool PlansScore = false; // a pot or a carom; else the shot is only to be no foul
    bool PlansCushionFirst = false;
    bool Scored = false, Fouled = false;
    bool MovedEight = false; // the 8, which isn't on
    bool IsTrue() const { return PlansScore ? Scored : !Fouled; }

    PlanCheck(Ordova::GameType game, uint64_t seed, bool ballInHand = false, double missAngle = 0) {
        Engine::Random::Seed(seed);
        ComputerMatch computers(game, 0, 0);
        Ordova::V2VantikGameManager &match = *computers.Match;
        computers.First->Level.MissAngle = missAngle;
        Scatter(match);
        computers.RunUntil([&] { return match.CheckBallsResting(); }, 10);

        const auto eight = [&] {
            const auto ball = std::ranges::find(match.Balls, "Ball_8", [](const auto &b) { return b->Name; });
            return ball == match.Balls.end() ? Engine::Vector3(0) : (*ball)->Transform.Position();
        };
        const Engine::Vector3 eightBefore = eight();

        auto &rules = dynamic_cast<Ordova::CommonRules &>(*match.GameRules);
        bool passed = false, struck = false;
        match.Cue->CueBallHit.Add([&] {
            struck = true;
            PlansScore = computers.First->LastGeneratedShot.IsToScore;
            PlansCushionFirst = IsAtCushion(game, computers.First->LastGeneratedShot.CueTarget);
        });
        rules.OnTurnPassed.Add([&] {
            passed = true;
            Fouled = rules.IsFaul();
        });
        constexpr int pocketless = 2, pockets = 3, afterFoul = 4; // numbers of states
        match.GameStateManager->ChangeState(ballInHand                   ? afterFoul
                                            : Ordova::IsPocketless(game) ? pocketless
                                                                         : pockets);
        const int turn = match.GameStateManager->TurnNumber;
        for (int i = 0;
             i < 6000 && match.GameStateManager->TurnNumber == turn && !match.GameStateManager->IsGameOver;
             ++i)
            computers.Play();
        Scored = struck && !passed;
        MovedEight = eight() != eightBefore;
    }

private:
    static bool IsAtCushion(Ordova::GameType game, Engine::Vector3 place) {
        const Ordova::TableGeometry &table = Ordova::TableGeometry::Of(game);
        const double nearest = table.BallRadius + 1e-6;
        return std::abs(place.x) > table.Length / 2 - nearest ||
               std::abs(place.z) > table.Width / 2 - nearest;
    }

    // Some balls off the table, the others anywhere.
    static void Scatter(Ordova::V2VantikGameManager &match) {
        using Engine::Vector3;
        const Ordova::TableGeometry &table = Ordova::TableGeometry::Of(match.TheGameType);
        const double radius = table.BallRadius, gap = 0.05;
        std::vector<Vector3> taken;
        const auto isFree = [&](Vector3 place) {
            for (const Vector3 &ball : taken)
                if (Engine::Length(place - ball) < 2 * radius + gap) return false;
            for (const auto &pocket : table.Pockets())
                if (dot(place - pocket.Mouth, pocket.Out) > -gap) return false;
            return true;
        };
        const double share = Engine::Random::Range(0.3, 1.); // of the balls that stay
        for (const auto &ball : match.Balls) {
            auto &body = *ball->Find<Ordova::V2Ball>();
            const bool stays = table.HasPockets() ? taken.size() < 2 || ball->Name == "Ball_8" : true;
            if (!stays && Engine::Random::Value() > share) {
                body.MakeInactive(Ordova::BallState::Pocketed);
                continue;
            }
            Vector3 place{0};
            do {
                const double x = table.Length / 2 - radius - gap, z = table.Width / 2 - radius - gap;
                place = {Engine::Random::Range(-x, x), radius, Engine::Random::Range(-z, z)};
            } while (!isFree(place));
            taken.push_back(place);
            body.Sync({place, Engine::NoRotation, Ordova::BallState::OnTable});
        }
    }
};
