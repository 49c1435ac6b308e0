#include "ai/VantikAgentBuilder.h"
#include "ai/AgentCharacter.h"
#include "ai/CaromAgent.h"
#include "ai/EightBallAgent.h"
#include "ai/NineBallAgent.h"
#include "ai/SnookerAgent.h"
#include "ai/ThreeCushionAgent.h"
#include "match/V2VantikGameManager.h"

namespace Ordova {

static VantikAgent &AddAgent(Engine::SceneObject &container, GameType game) {
    switch (game) {
    case GameType::EightBall: return container.Add<EightBallAgent>();
    case GameType::NineBall: return container.Add<NineBallAgent>();
    case GameType::Carom: return container.Add<CaromAgent>();
    case GameType::ThreeCushion: return container.Add<ThreeCushionAgent>();
    case GameType::Snooker:
    case GameType::SixRedSnooker: break;
    }
    return container.Add<SnookerAgent>();
}

VantikAgent &VantikAgentBuilder::BuildVantikAgent(V2VantikGameManager &match, V2VantikPlayer &player) {
    VantikAgentStats stats;
    if (IsSnooker(match.TheGameType)) stats.PowerInterval[1] = 17;
    if (player.Type == V2VantikPlayer::PlayerControllerType::AIFromDatabase) {
        stats.ActionDelayInterval[0] = 0.5;
        stats.ActionDelayInterval[1] = 1;
        AgentCharacter::Build(match);
    }
    VantikAgent &agent = AddAgent(match.Object(), match.TheGameType);
    agent.Initialize(stats, player);
    return agent;
}

void VantikAgentBuilder::Install() {
    V2VantikGameManager::BuildAgent = [](V2VantikGameManager &match) -> MatchAgent * {
        return &BuildVantikAgent(match, *match.GamePlayerManager->OtherPlayer());
    };
}

} // namespace Ordova
