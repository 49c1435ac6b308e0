#include "match/MatchReferee.h"
#include "match/PlacingArea.h"
#include "match/ReceivedRecords.h"
#include "match/rules/SnookerRules.h"
#include "match/states/AddMatchStates.h"
#include "match/states/PoolStates.h"
#include "match/states/SnookerStates.h"
#include "protocol/UserData.h"
#include "table/SnookerSpots.h"
#include "table/TableSimulation.h"
#include "table/V2CaromBall.h"
#include "table/V2CueBall.h"
#include "table/V2PoolBall.h"
#include "table/V2SnookerBall.h"
#include <algorithm>

namespace Ordova {
using namespace OrdovaNetwork;
using Engine::Vector3;

// ---- Balls that lie where they were put ----

struct MatchReferee::StillBall : Engine::Component {
    BallState State = BallState::OnTable;
    Vector3 Spot{0}; // its own
    int ID = 0;
};
struct MatchReferee::CueBall : V2CueBall {
    double Radius = 0;
    double GetRadius() const override { return Radius; }
};

struct MatchReferee::PoolBall : V2PoolBall {
    MatchReferee *Judge = nullptr;
    void Respot() override {}
    void RepositionBall() override {
        StillBall &body = *Object().Find<StillBall>();
        transform().SetPosition(FreePlaceNear(body.Spot, [&](Vector3 place) {
            const double apart = 2 * TableGeometry::Of(Judge->TheGameType).BallRadius;
            return std::ranges::none_of(Judge->Balls, [&](const Ball &ball) {
                return ball.Get() != &Object() && ball->Find<StillBall>()->State == BallState::OnTable &&
                       Engine::Length(ball->Transform.Position() - place) < apart;
            });
        }));
        body.State = BallState::OnTable;
    }
};

// One colour after the other comes back, each once the balls rest.
struct MatchReferee::SnookerBall : V2SnookerBall {
    MatchReferee *Judge = nullptr;
    StillBall *Body = nullptr;
    BallState SnookerBallState() const override { return Body->State; }
    bool IsOnTable() const override { return RespotRequest || Body->State == BallState::OnTable; }
    void PracticeRepositionColored() override {}
    void RepositionBall() override {
        RespotRequest = true;
        Respot();
    }
    void Respot() override {
        if (!RespotRequest) return;
        transform().SetPosition(Place());
        if (!std::exchange(Judge->AreBallsResting, false)) return;
        Body->State = BallState::OnTable;
        RespotRequest = false;
    }
    Vector3 Place() const {
        std::vector<SnookerSpots::Colour> colours;
        std::vector<Vector3> lying;
        size_t own = 0;
        for (const Ball &object : Judge->Balls) {
            const auto *ball = object->Find<SnookerBall>();
            const StillBall &body = *object->Find<StillBall>();
            if (ball == this) own = colours.size();
            if (ball && ball->ColoredBall)
                colours.push_back({int(ball->BallType), body.Spot, ball->RespotRequest});
            if (!(ball && ball->RespotRequest) && body.State == BallState::OnTable)
                lying.push_back(object->Transform.Position());
        }
        const TableGeometry &table = TableGeometry::Of(Judge->TheGameType);
        return SnookerSpots{table.BallRadius, table.Length / 2}.Assign(colours, lying)[own];
    }
};

// ---- The beginning ----

MatchReferee::MatchReferee(GameType game, const Pair &pair) {
    TheGameType = game;
    TheMatchType = MatchType::Hotseat; // both players are here
    IsHotseat = true;
    AreBallsResting = true;
    Screen = &mNotes;
    const auto player = [](const std::string &id, ClientType seat) {
        auto user = std::make_shared<OrdovaService::UserData>();
        user->UserId = id;
        return std::make_unique<V2VantikPlayer>(user, seat, V2VantikPlayer::PlayerControllerType::Player);
    };
    GamePlayerManager = std::make_unique<V2PlayerManager>(player(pair.Players[0], ClientType::Player1),
                                                          player(pair.Players[1], ClientType::Player2),
                                                          ClientType::Player1, pair.FirstSeat, true, true);
    LayBalls(pair.MatchId);
    DealCueBalls();
    AddMatchRules(*this);
    AddMatchStates(*this);
    GameStateManager->StartState(0);
    GameStateManager->StartGlobalStates();
    Proceed();
}

// Their objects stay inactive.
void MatchReferee::LayBalls(const std::string &matchId) {
    const TableData &table = TableData::Of(TheGameType);
    const auto places = table.RackByHand(TableData::RackSeed(matchId));
    for (const std::string &name : table.BallNames) {
        Engine::SceneObject &ball = mWorld.Root().Child(name, false);
        Balls.push_back(ball);
        auto &body = ball.Add<StillBall>();
        body.Spot = places.at(name);
        ball.Transform.SetPosition(body.Spot);
        if (name == "BallWhite" || name == "BallYellow") {
            auto &cueBall = ball.Add<CueBall>();
            cueBall.Radius = table.Geometry.BallRadius;
            if (!WhiteBall) WhiteBall = cueBall;
        }
        if (PocketlessGameType()) {
            auto &kind = ball.Add<V2CaromBall>();
            kind.BallType = CaromBallType(Balls.size() - 1);
            body.ID = kind.Identify();
        } else if (&ball == &WhiteBall->Object()) {
            continue;
        } else if (AmericanGameType()) {
            auto &kind = ball.Add<PoolBall>();
            kind.Judge = this;
            body.ID = kind.Identify();
        } else {
            auto &kind = ball.Add<SnookerBall>();
            kind.Judge = this;
            kind.Body = &body;
            body.ID = kind.Identify();
        }
    }
}

// In carom, who breaks has the white one.
void MatchReferee::DealCueBalls() {
    V2VantikPlayer &first = *GamePlayerManager->CurrentPlayer(),
                   &second = *GamePlayerManager->OpponentPlayer();
    first.PlayerCueBall = second.PlayerCueBall = WhiteBall;
    if (!PocketlessGameType()) return;
    second.PlayerCueBall = Balls[1]->Find<CueBall>();
    first.CaromBall = CaromBallType::White;
    second.CaromBall = CaromBallType::Yellow;
}

MatchReferee::StillBall &MatchReferee::Body(size_t ball) const {
    return *Balls[ball]->Find<StillBall>();
}
size_t MatchReferee::CueBallOnTurn() const {
    return GamePlayerManager->CurrentPlayer()->CaromBall == CaromBallType::Yellow ? 1 : 0;
}

// ---- How things stand ----

const SyncTurnData &MatchReferee::TableOf(const RuleRecord &record) {
    return std::visit([](const auto &rules) -> auto & { return rules.SyncTurnData; }, record);
}
double MatchReferee::TurnTimeOf(const OrdovaService::UserData &player, GameType game) {
    return V2VantikPlayer(std::make_shared<OrdovaService::UserData>(player), ClientType::Player1,
                          V2VantikPlayer::PlayerControllerType::Player)
        .TurnTime(game);
}

TurnStartData MatchReferee::Turn() const {
    return {GameStateManager->TurnNumber, GamePlayerManager->CurrentPlayer()->PlayerType};
}
int MatchReferee::SeatOnTurn() const {
    return GamePlayerManager->CurrentPlayer()->PlayerType == ClientType::Player2;
}
int MatchReferee::Points(int seat) const {
    return GamePlayerManager->GetPlayerWithType(seat == 0 ? ClientType::Player1 : ClientType::Player2)
        ->Points;
}
GameResultType MatchReferee::Result() const {
    return GameStateManager->IsGameOver ? GamePlayerManager->GameResult() : GameResultType::Undefined;
}

bool MatchReferee::IsPlacing() const {
    const bool nominates = SnookerJudge && GameStateManager->CurrentState() == V2SnookerState::FreeBall;
    return GameStateManager->IsPlacement() && !nominates;
}
// Who has never played breaks from the cue ball's own spot, without a placement.
bool MatchReferee::MayStrike() const {
    return !GameStateManager->IsPlacement() ||
           (AmericanGameType() && GameStateManager->CurrentState() == PoolState::BreakReposition);
}
bool MatchReferee::MayPlace(Vector3 place) const {
    constexpr double rounding = 0.001;
    if (!IsPlacing() || !ReceivedRecords::IsOnTable(place, TableGeometry::Of(TheGameType))) return false;
    const double apart = 2 * TableGeometry::Of(TheGameType).BallRadius - rounding;
    for (size_t i = 1; i < Balls.size(); ++i) {
        const Vector3 way = Balls[i]->Transform.Position() - place;
        if (Body(i).State == BallState::OnTable && std::hypot(way.x, way.z) < apart) return false;
    }
    using enum PlacingArea::Kind;
    const bool breaks = AmericanGameType() && GameStateManager->CurrentState() == PoolState::BreakReposition;
    const bool isInD = SnookerJudge && !SnookerJudge->IsFreeReposition();
    return PlacingArea(TheGameType, breaks ? Head : isInD ? D : Anywhere).Holds(place);
}
bool MatchReferee::MayNominate(int ball) const {
    if (!SnookerJudge || GameStateManager->CurrentState() != V2SnookerState::FreeBall) return false;
    return std::ranges::any_of(SnookerJudge->FreeBallSelectables,
                               [ball](const auto &one) { return int(one->BallType) == ball; });
}

bool MatchReferee::IsReadable(const RuleRecord &record) const {
    const bool isOwn = record.index() == GameRules->GetRuleData().index();
    const auto &balls = TableOf(record).BallArray;
    if (!isOwn || balls.size() != Balls.size()) return false;
    for (size_t i = 0; i < balls.size(); ++i)
        if (balls[i].ID != Body(i).ID) return false;
    const auto hasStates = [this](const auto &rules) {
        return GameStateManager->HasState(rules.CurrentState) &&
               GameStateManager->HasState(rules.PreviousState);
    };
    if (!std::visit(hasStates, record)) return false;
    const auto *snooker = std::get_if<SnookerRuleData>(&record);
    return !snooker || IsPossible(*snooker);
}
// Only colours come back, and a free ball stands for one that is on.
bool MatchReferee::IsPossible(const SnookerRuleData &rules) const {
    const auto isRed = [this](const SnookerBallData &data) {
        return std::ranges::any_of(SnookerJudge->GetBallList(), [&](const auto &ball) {
            return ball->BallId == data.BallId && !ball->ColoredBall;
        });
    };
    const auto returnsRed = [&](const SnookerBallData &data) { return data.RespotRequest && isRed(data); };
    const auto isBall = [](SnookerBallType type) {
        return type >= SnookerBallType::Red && type <= SnookerBallType::Black;
    };
    return std::ranges::none_of(rules.Balls, returnsRed) && std::ranges::none_of(rules.RespotBalls, isRed) &&
           std::ranges::all_of(rules.BallOnTypes, isBall) &&
           (!rules.BallOnTypes.empty() || rules.SelectedFreeBall == SnookerBallType::None);
}

// ---- What happens ----

void MatchReferee::Place(Vector3 place) {
    Body(0).State = BallState::OnTable;
    Balls[0]->Transform.SetPosition(place);
    Proceed();
}
void MatchReferee::Nominate(int ball) {
    SnookerJudge->FreeBall_TargetSelected(ball);
    Proceed();
}
void MatchReferee::Strike(const HitBallData &shot) {
    if (GameStateManager->IsPlacement()) Proceed();
    mShot = shot;
    mIsShotPlayed = false;
    mNotes.MaySkip = false;
}
void MatchReferee::EndTurnByClock() {
    GameStateManager->NotifyTurnTimerRunout(GameStateManager->TurnNumber);
}
void MatchReferee::SkipTurn() {
    GameStateManager->NotifyTurnSkipped(GameStateManager->TurnNumber);
}

void MatchReferee::Follow(const RuleRecord &agreed) {
    const auto &balls = TableOf(agreed).BallArray;
    const bool isRack = GameStateManager->TurnNumber == 1 && !IsRolling();
    for (size_t i = 0; i < balls.size(); ++i) {
        Body(i).State = balls[i].State;
        if (balls[i].State == BallState::OnTable) Balls[i]->Transform.SetPosition(balls[i].Position);
        if (isRack) Body(i).Spot = Balls[i]->Transform.Position(); // where it came to rest
    }
    if (!std::exchange(mShot, {})) return;
    GameRules->UpdateRuleData(agreed);
    Proceed();
}

void MatchReferee::Proceed() {
    AreBallsResting = true;
    GameStateManager->Proceed();
    if (!SnookerJudge) return;
    const auto waits = [](const auto &ball) { return ball->RespotRequest; };
    while (std::ranges::any_of(SnookerJudge->GetBallList(), waits)) {
        AreBallsResting = true;
        GameRules->BallsAreRestingNow();
    }
}

void MatchReferee::ResetTable() {
    for (size_t i = 0; i < Balls.size(); ++i) {
        Body(i).State = BallState::OnTable;
        Balls[i]->Transform.SetPosition(Body(i).Spot);
    }
}
void MatchReferee::StartSnookerFreeBall() {
    SnookerJudge->HittableNotOnBallPositions();
}

// ---- The judge's own word ----

SyncTurnData MatchReferee::GetSyncTurnData() const {
    SyncTurnData table{GamePlayerManager->CurrentPlayer()->PlayerId(), {}};
    for (size_t i = 0; i < Balls.size(); ++i)
        table.BallArray.push_back(
            {Body(i).ID, Body(i).State, Balls[i]->Transform.Position(), Engine::NoRotation});
    return table;
}

RuleRecord MatchReferee::OwnRecord() {
    GameStateManager->SyncSent = IsRolling();
    if (IsRolling() && !std::exchange(mIsShotPlayed, true)) PlayShot();
    return GameRules->GetRuleData();
}

void MatchReferee::PlayShot() {
    constexpr int MostSteps = int(30 / Engine::World::StepLength); // as on the devices
    TableSimulation table(TableData::Of(TheGameType));
    std::vector<Vector3> places;
    for (const Ball &ball : Balls) places.push_back(ball->Transform.Position());
    table.Place(places);
    for (size_t i = 0; i < Balls.size(); ++i)
        table.Solver.Spheres[i].InPlay = Body(i).State == BallState::OnTable;

    const size_t cueBall = CueBallOnTurn();
    const double apart = 2 * TableGeometry::Of(TheGameType).BallRadius + table.Solver.TouchGap;
    for (size_t i = 0; i < Balls.size(); ++i) { // those that he plays away from
        const Vector3 way = places[i] - places[cueBall];
        const bool touches =
            i != cueBall && Body(i).State == BallState::OnTable && Engine::Length(way) < apart;
        if (touches && glm::dot(way, mShot->ForceDirection) <= 0) GameRules->OnPlayedAwayFrom(*Balls[i]);
    }
    table.Strike(int(cueBall), *mShot);
    for (int step = 0; step < MostSteps && (step == 0 || !table.Solver.AtRest()); ++step) {
        table.Step();
        for (const Engine::SphereTouch &touch : table.Solver.Touches) Report(touch);
        for (const Engine::TriggerEntry &taken : table.Solver.Entries) Report(taken);
    }
    for (size_t i = 0; i < Balls.size(); ++i)
        if (Body(i).State == BallState::OnTable)
            Balls[i]->Transform.SetPosition(table.Solver.Spheres[i].Position);
}

void MatchReferee::Report(const Engine::SphereTouch &touch) {
    Engine::SceneObject &ball = *Balls[size_t(touch.Sphere)];
    if (touch.Kind == Engine::SphereTouch::OfWall) {
        if (&ball == &WhiteBall->Object() && !PocketlessGameType()) return GameRules->OnCueBallHitRails();
        if (!SnookerJudge) GameRules->OnBallHitRails(ball);
        return;
    }
    if (touch.Kind != Engine::SphereTouch::OfSpheres) return;
    Engine::SceneObject &other = *Balls[size_t(touch.Other)];
    if (ball.Find<CueBall>()) GameRules->OnCueBallHit(other, ball);
    if (other.Find<CueBall>()) GameRules->OnCueBallHit(ball, other);
}

void MatchReferee::Report(const Engine::TriggerEntry &taken) {
    Engine::SceneObject &ball = *Balls[size_t(taken.Sphere)];
    const bool isPocketed = taken.Owner > 0, isWhite = &ball == &WhiteBall->Object();
    if (isWhite)
        isPocketed ? GameRules->OnCueBallPocketed() : GameRules->OnCueBallJumpOffTable();
    else
        isPocketed ? GameRules->OnBallPocketed(ball) : GameRules->OnBallJumpOffTable(ball);
    Body(size_t(taken.Sphere)).State = isPocketed ? BallState::Pocketed : BallState::Out;
}

} // namespace Ordova
