#include "challenges/TableTasks.h"
#include "challenges/EightBallChallengeManager.h"
#include "challenges/PocketlessChallengeManager.h"
#include "challenges/SnookerChallengeManager.h"
#include "match/V2VantikGameManager.h"

namespace Ordova {
namespace {

ChallengeManager &AddChallenge(V2VantikGameManager &match) {
    Engine::SceneObject &object = match.gameObject();
    if (match.PocketlessGameType()) return object.Add<PocketlessChallengeManager>();
    if (IsSnooker(match.TheGameType)) return object.Add<SnookerChallengeManager>();
    return object.Add<EightBallChallengeManager>();
}

TableTask *Build(V2VantikGameManager &match) {
    if (!match.IsChallenge) return nullptr;
    ChallengeManager &challenge = AddChallenge(match);
    challenge.EnableMode(match);
    return &challenge;
}

} // namespace

void InstallTableTasks() {
    V2VantikGameManager::BuildTask = &Build;
}

} // namespace Ordova
