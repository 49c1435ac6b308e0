#include "table/V2SnookerBall.h"
#include "foundation/EnumNames.h"
#include "foundation/FormatText.h"
#include "foundation/Logger.h"
#include "table/SnookerSpots.h"
#include "table/TableGeometry.h"
#include "table/TableMatch.h"
#include "table/V2Ball.h"

namespace Ordova {
using namespace Engine;
using OrdovaNetwork::SnookerBallType;

int V2SnookerBall::Identify() {
    struct Identity {
        const char *Name;
        SnookerBallType Type;
        int Id;
    };
    static constexpr Identity colours[] = {
        {"BlackBall", SnookerBallType::Black, 16}, {"BlueBall", SnookerBallType::Blue, 17},
        {"BrownBall", SnookerBallType::Brown, 18}, {"GreenBall", SnookerBallType::Green, 19},
        {"PinkBall", SnookerBallType::Pink, 20},   {"YellowBall", SnookerBallType::Yellow, 21}};
    static const std::string red = "RedBall_";
    const std::string &name = Object().Name;
    int id = 0;
    BallType = SnookerBallType::None;
    if (name.starts_with(red)) {
        BallType = SnookerBallType::Red;
        id = std::stoi(name.substr(red.size()));
    }
    for (const Identity &colour : colours)
        if (name == colour.Name) {
            BallType = colour.Type;
            id = colour.Id;
        }
    if (BallType == SnookerBallType::None) Logger::LogWarning("Can't determine Snooker Ball Type : " + name);
    Point = mDisplayPoint = int(BallType);
    ColoredBall = CanRespot = Point > 1;
    return BallId = id;
}

BallState V2SnookerBall::SnookerBallState() const {
    return mBallScript->State();
}
bool V2SnookerBall::IsOnTable() const {
    return RespotRequest || SnookerBallState() == BallState::OnTable ||
           mBallScript->IsStateInSyncAndOnTable();
}
std::string V2SnookerBall::ToString() const {
    return FormatText("SnookerBall: {0} State: {1} ID: {2}", NameOfMember(BallType),
                      NameOfMember(SnookerBallState()), mBallScript->ID);
}
void V2SnookerBall::FreeBallPoint(int point) {
    mDisplayPoint = point;
}
void V2SnookerBall::FreeBallEnded() {
    mDisplayPoint = Point;
}

// ---- back on its spot ----
void V2SnookerBall::RepositionBall() {
    RespotRequest = true;
    mMatch->AreSnookerBallResting = false;
    Respot();
}
void V2SnookerBall::PracticeRepositionColored() {
    RepositionBall();
}
void V2SnookerBall::Respot() {
    if (!RespotRequest || !mMatch->AreBallsResting) return;
    mBallScript->Sync({FreeSpot(), mBallScript->LandingRotation, BallState::OnTable});
    mMatch->AreBallsResting = false;
    mMatch->AreSnookerBallResting = true;
    RespotRequest = false;
}
Vector3 V2SnookerBall::FreeSpot() const {
    std::vector<SnookerSpots::Colour> colours;
    std::vector<Vector3> lying;
    size_t own = 0;
    for (const auto &object : mMatch->Balls) {
        const auto *ball = object->Find<V2SnookerBall>();
        if (ball == this) own = colours.size();
        if (ball && ball->ColoredBall)
            colours.push_back({int(ball->BallType), ball->mBallScript->LandingPosition, ball->RespotRequest});
        const V2Ball &body = *object->Find<V2Ball>();
        if (!(ball && ball->RespotRequest) && body.State() == BallState::OnTable)
            lying.push_back(object->Transform.Position());
    }
    const TableGeometry &table = TableGeometry::Of(mMatch->TheGameType);
    return SnookerSpots{table.BallRadius, table.Length / 2}.Assign(colours, lying)[own];
}
} // namespace Ordova
