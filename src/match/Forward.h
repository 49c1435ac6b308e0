#pragma once

// Names of the classes that a match is made of, for headers that hold references to them.
namespace Engine {
class AudioSource;
class Camera;
class SceneObject;
} // namespace Engine

namespace OrdovaNetwork {
struct CaromRuleData;
struct CueSyncData;
struct EightBallRuleData;
struct GameResultData;
struct HitBallData;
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
class CaromBallTrace;
class MatchAgent;
class MatchLine;
class PlayerData;
class SettingsManager;
class SnookerFreeBall;
class V2Ball;
class V2BallIndicatorController;
class V2CueBall;
class V2Instantiator;
class V2MultiSessionClient;
class V2PlayerInfo;
class V2PlayerManager;
class V2PracticeMode;
class V2SnookerBall;
class V2SnookerReposition;
class V2StateManager;
class V2TableCamController;
class V2VantikPlayer;
class WebApiConnection;

inline namespace UI {
class IGameRules;
class IngameAudioManager;
class IngameHUD;
class IngameRechargeManager;
class IngameUIManager;
class V2CameraManager;
class V2Cue;
class V2EightballReposition;
class V2VantikGameManager;
} // namespace UI
} // namespace Ordova
