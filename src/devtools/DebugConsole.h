#pragma once
#include "foundation/VantikBehaviour.h"
#include <functional>
#include <map>
#include <string>

namespace Ordova {

// Commands that a developer types while the game runs, each with a whole number: "ShowFps 1". Whoever has one
// registers it, and takes it back before he goes.
class DebugConsole : public VantikBehaviour {
public:
    void Register(const std::string &name, const std::string &description, std::function<void(int)> command);
    void Unregister(const std::string &name) { mCommands.erase(name); }

    // Answers with what there is to say: all commands to an empty line, what is wrong with it otherwise.
    std::string Run(const std::string &line);

    void OnCreate() override;
    void OnDestroy() override;

private:
    struct Command {
        std::string Description;
        std::function<void(int)> Call;
    };
    std::map<std::string, Command> mCommands;
};

} // namespace Ordova
