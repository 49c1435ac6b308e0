/*
 * Maps command names to functions and runs typed lines against that map, answering in text for
 * whoever shows it.
 */
#include "devtools/DebugConsole.h"
#include "engine/core/World.h"
#include <sstream>

namespace Ordova {

void DebugConsole::OnCreate() {
    World().Provide(*this);
}
void DebugConsole::OnDestroy() {
    World().Withdraw(*this);
}

void DebugConsole::Register(const std::string &name, const std::string &description,
                            std::function<void(int)> command) {
    // A name that is already there gets the new description and function.
    mCommands[name] = {description, std::move(command)};
}

std::string DebugConsole::Run(const std::string &line) {
    std::istringstream words(line);
    std::string name, rest, known;
    int argument = 0;
    for (const auto &[command, entry] : mCommands)
        known += (known.empty() ? "" : "\n") + command + ": " + entry.Description;
    if (!(words >> name)) return known;
    const auto command = mCommands.find(name);
    if (command == mCommands.end()) return "No command " + name + ".\n" + known;
    // Exactly one whole number may follow. "ShowFps 1 2" stops here, and so does "ShowFps 1.5",
    // which reads as 1 with ".5" left over.
    if (!(words >> argument) || words >> rest) return name + " needs a whole number.";
    command->second.Call(argument);
    return line;
}

} // namespace Ordova
