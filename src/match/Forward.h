#pragma once
#include "table/Forward.h"

// Names of the classes that a match is made of, for headers that hold references to them.
namespace OrdovaNetwork {
struct CaromRuleData;
struct EightBallRuleData;
struct GameResultData;
struct NineBallRuleData;
struct ResetSyncData;
struct SnookerRuleData;
struct StartSettingsData;
struct SyncTurnData;
struct TransformData;
struct TurnStartData;
struct V2GameOverData;
} // namespace OrdovaNetwork

namespace OrdovaService {
struct MatchData;
struct MatchResultRequest;
struct UserData;
struct UserItemData;
} // namespace OrdovaService

namespace Ordova {
class BallInHand;
class MatchAgent;
class MatchLine;
class PlayerData;
class SnookerFreeBall;
class TableTask;
class V2MultiSessionClient;
class V2PlayerInfo;
class V2PlayerManager;
class V2PracticeMode;
class V2SnookerReposition;
class V2StateManager;
class V2VantikPlayer;

inline namespace UI {
class IGameRules;
class IngameHUD;
class IngameRechargeManager;
class IngameUIManager;
class SnookerRules;
class V2EightballReposition;
class V2VantikGameManager;
} // namespace UI
} // namespace Ordova
