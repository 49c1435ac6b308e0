/*
 * Holds a few developer settings and the actions that put them into effect. Options wraps each
 * pair in one uniform record of integers and functions, so that a panel can list, change and apply
 * them without knowing their types. The component provides itself to the world for as long as it
 * exists, and the actions look up what they act on at each call.
 */
#include "devtools/DebugOptions.h"
#include "backend/WebApiConnection.h"
#include "devtools/LobbyFpsCounter.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/platform/Screen.h"
#include "foundation/Logger.h"
#include <type_traits>

namespace Ordova {

void DebugOptions::OnCreate() {
    World().Provide(*this);
}
void DebugOptions::OnDestroy() {
    World().Withdraw(*this);
}

// Two things can be missing, the object and the component on it. Either gives null, but only a
// missing object is told in the log.
WebApiConnection *DebugOptions::FindConnection() const {
    const std::string name = "WebConnection";
    Engine::Log(Engine::LogKind::Normal, "Variable created");
    const Engine::SceneObject *object = World().Root().FindObject(name);
    Engine::Log(Engine::LogKind::Normal, name + (object ? " object setted." : " is null."));
    if (!object) return nullptr;
    Engine::Log(Engine::LogKind::Normal, name + " (WebApiConnection)component setted.");
    return object->Find<WebApiConnection>();
}

void DebugOptions::ConnectNewUser() {
    FindConnection();
}

void DebugOptions::FPSCounter() {
    // Without a counter in the world the setting is kept and nothing else happens.
    if (auto *counter = World().FindComponent<LobbyFpsCounter>()) counter->ShowFps(ShowFPS);
}

void DebugOptions::SetLogLevel() {
    // The level takes effect only while the connection is found; otherwise Logger keeps its old
    // one.
    if (!FindConnection()) return;
    // Inside this class LogLevel means the setting, so the enum of that name has to be qualified.
    Logger::MaxLogLevel = Ordova::LogLevel(LogLevel);
    Logger::Log("MaxLogLevel set to " + std::to_string(LogLevel));
}

void DebugOptions::SetFPSLock() {
    LimitFrameRate(World(), FPSLock);
}
void DebugOptions::LimitFrameRate(Engine::World &world, int pictures) {
    world.Get<Engine::Screen>().WantedRate = pictures;
}

std::vector<DebugOptions::Option> DebugOptions::Options() {
    // The functions refer to the setting and to this object, not to copies, so the list mustn't be
    // used after DebugOptions is gone.
    const auto option = [this](const char *category, int least, int most, int step,
                               std::vector<std::string> names, auto &setting, void (DebugOptions::*apply)()) {
        using Type = std::remove_reference_t<decltype(setting)>;
        return Option{category,
                      least,
                      most,
                      step,
                      std::move(names),
                      [&setting] { return int(setting); },
                      [&setting](int value) { setting = Type(value); },
                      [this, apply] { (this->*apply)(); }};
    };
    return {option("Connect New User", 0, 2, 1, {"Disabled", "GenerateNewUser", "LastGeneratedUser"},
                   UserType, &DebugOptions::ConnectNewUser),
            option("Show FPS", 0, 1, 1, {}, ShowFPS, &DebugOptions::FPSCounter),
            option("Log Level", 0, 5, 1, {}, LogLevel, &DebugOptions::SetLogLevel),
            option("FPS Lock", -1, 300, 15, {}, FPSLock, &DebugOptions::SetFPSLock)};
}

} // namespace Ordova
