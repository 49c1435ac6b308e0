#pragma once

// Names of the classes that a table is made of, for headers that hold references to them.
namespace Engine {
class AudioSource;
class Camera;
class SceneObject;
} // namespace Engine

namespace OrdovaNetwork {
struct CueSyncData;
struct HitBallData;
} // namespace OrdovaNetwork

namespace Ordova {
class CaromBallTrace;
class SettingsManager;
class TableMatch;
class V2Ball;
class V2BallIndicatorController;
class V2CueBall;
class V2Instantiator;
class V2SnookerBall;
class V2TableCamController;
class WebApiConnection;

inline namespace UI {
class IngameAudioManager;
class V2CameraManager;
class V2Cue;
} // namespace UI
} // namespace Ordova
