#pragma once
#include "foundation/VantikBehaviour.h"
#include <functional>
#include <string>
#include <vector>

namespace Ordova {
class WebApiConnection;

enum class NewUserType { Disabled, GenerateNewUser, LastGeneratedUser };

// What can be set while the game runs. Writing a setting only keeps it; its action applies it.
class DebugOptions : public VantikBehaviour {
public:
    NewUserType UserType = NewUserType::Disabled;
    int ShowFPS = 0, LogLevel = 0, FPSLock = 0;

    void ConnectNewUser(); // has no effect yet: this game's accounts come with --login
    void FPSCounter();
    void SetLogLevel();
    void SetFPSLock();

    // The same, for a panel that lists them.
    struct Option {
        const char *Category;
        int Least, Most, Step;
        std::vector<std::string> Names; // of the values, where they aren't numbers
        std::function<int()> Value;
        std::function<void(int)> SetValue;
        std::function<void()> Apply;
    };
    std::vector<Option> Options();

    // Without vertical sync, so many pictures a second; -1: as many as are usual on this platform.
    static void LimitFrameRate(Engine::World &world, int pictures);

    void OnCreate() override;
    void OnDestroy() override;

private:
    WebApiConnection *FindConnection() const; // says in the log whether it is there
};

} // namespace Ordova
