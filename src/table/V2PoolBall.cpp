#include "table/V2PoolBall.h"
#include "engine/physics/PhysicsScene.h"
#include "foundation/EnumNames.h"
#include "foundation/FormatText.h"
#include "table/TableMatch.h"
#include "table/V2Ball.h"

namespace Ordova {
using namespace Engine;
using OrdovaNetwork::EightBallType;

EightBallType V2PoolBall::DetermineBallType(int number) {
    if (number < 1 || number > 15) return EightBallType::None;
    return number == 8 ? EightBallType::Ball_8 : number < 8 ? EightBallType::Solids : EightBallType::Stripes;
}
int V2PoolBall::NumberOf(const std::string &ballName) {
    return std::stoi(ballName.substr(std::string("Ball_").size()));
}
int V2PoolBall::Identify() {
    BallNumber = NumberOf(Object().Name);
    BallType = DetermineBallType(BallNumber);
    return BallNumber;
}
void V2PoolBall::OnCreate() {
    DisciplineBall::OnCreate();
    rigidbody()->ContactBegan.Add(this, &V2PoolBall::OnContact);
}
std::string V2PoolBall::InfoText() const {
    return mMatch->TheGameType == GameType::NineBall ? std::to_string(BallNumber) : "";
}
BallState V2PoolBall::PoolBallState() const {
    return mBallScript->State();
}
std::string V2PoolBall::ToString() const {
    return FormatText("Ball: {0}, {1}", BallNumber, NameOfMember(BallType));
}

// ---- back on its spot ----
Vector3 V2PoolBall::FreePlaceNear(Vector3 spot, const std::function<bool(Vector3)> &isFree) {
    const Vector3 ways[] = {Right, -Right, Forward, -Forward};
    for (int tried = 0; tried < 100; ++tried) { // the spot, then a unit away on each side, then two...
        const Vector3 place = tried == 0 ? spot : spot + ways[(tried - 1) % 4] * double((tried + 3) / 4);
        if (isFree(place)) return place;
    }
    return spot;
}
void V2PoolBall::RepositionBall() {
    const auto &physics = World().Get<PhysicsScene>();
    const auto isFree = [&](Vector3 place) {
        for (SceneObject *other :
             physics.Overlap(place, rigidbody()->Radius(), PhysicsScene::Layer(Object().Layer)))
            if (other != &Object()) return false;
        return true;
    };
    mResetLocation = FreePlaceNear(mBallScript->LandingPosition, isFree);
    mResetRequest = true;
    mMatch->IsNineBallResting = false;
    Respot();
}
void V2PoolBall::Respot() {
    if (!mResetRequest || !mMatch->AreBallsResting) return;
    mBallScript->Sync({mResetLocation, mBallScript->LandingRotation, BallState::OnTable});
    mMatch->AreBallsResting = false;
    mMatch->IsNineBallResting = true;
    mResetRequest = false;
}

void V2PoolBall::OnContact(const Contact &contact) {
    if (contact.Other.Tag == "Border" && mMatch) mMatch->InformBallHitRails(Object());
}
} // namespace Ordova
