/*
 * Picks the character for the match's game and tells, by discipline, whether a game is close and
 * whether a shot was a good try. Build adds the character to the match's object and then
 * initializes it with a drawn type. The tries are judged from what the match's rules hold at the
 * time of the call.
 */
#include "ai/GameCharacters.h"
#include "match/V2VantikGameManager.h"
#include "match/rules/CaromRules.h"
#include "table/V2Ball.h"
#include "table/V2PoolBall.h"

namespace Ordova {
using namespace OrdovaNetwork;

AgentCharacter &AgentCharacter::Build(V2VantikGameManager &match) {
    const auto add = [&]() -> AgentCharacter & {
        switch (match.TheGameType) {
        case GameType::EightBall: return match.Object().Add<EightBallAgentCharacter>();
        case GameType::NineBall: return match.Object().Add<NineBallAgentCharacter>();
        case GameType::Carom:
        case GameType::ThreeCushion: return match.Object().Add<CaromAgentCharacter>();
        case GameType::Snooker:
        case GameType::SixRedSnooker: break;
        }
        // Both snooker games end up here.
        return match.Object().Add<SnookerAgentCharacter>();
    };
    AgentCharacter &character = add();
    character.Initialize(match, DrawType());
    return character;
}

bool PoolAgentCharacter::IsEpicGame() {
    int left = 0;
    bool isLast = false;
    for (const auto &ball : Match().Balls) {
        const auto *object = ball->Find<V2PoolBall>();
        if (!object || ball->Find<V2Ball>()->State() != BallState::OnTable) continue;
        ++left;
        // Overwritten by each ball left, so it only means something when exactly one is left.
        isLast = object->BallNumber == LastBall();
    }
    // Says no the first time and yes from then on. The flag is set only if the conditions before
    // it hold, and asking changes the answer.
    return left == 1 && isLast && std::exchange(mHasSeenLastBall, true);
}

template <class... Foul>
static bool IsNone(int foul, Foul... bad) {
    // Compared as numbers, since each game has its own enum of fouls.
    return ((foul != int(bad)) && ...);
}
bool EightBallAgentCharacter::WasNiceTry() const {
    using enum EightBallFoul;
    return IsNone(Match().GameRules->GetFoulType(), HIT_BALL8, HIT_OTHER, HIT_NONE);
}
bool NineBallAgentCharacter::WasNiceTry() const {
    using enum NineBallFoul;
    return IsNone(Match().GameRules->GetFoulType(), HitNone, WrongBallFirst);
}
bool SnookerAgentCharacter::WasNiceTry() const {
    using enum SnookerFoulType;
    return IsNone(Match().GameRules->GetFoulType(), TimeUp, HitNone, HitWrong);
}
bool CaromAgentCharacter::WasNiceTry() const {
    const auto shot = std::get<CaromRuleData>(Match().GameRules->GetRuleData());
    // Either object ball will do, but three-cushion also asks for two rail hits. The get above
    // throws if the rules hold other data.
    return (shot.HitRedBall || shot.HitOpponentCueBall) && (!shot.IsThreeCushion || shot.RailHits > 1);
}

} // namespace Ordova
