#pragma once
#include "engine/core/Log.h"

namespace Ordova {

// How much detail a message holds. Only Always reaches players' builds.
enum class LogLevel { Always, Debug_1, Debug_2, Debug_3, Debug_4, Debug_5 };

// What the game reports about itself. Messages above MaxLogLevel are dropped, the rest go to the engine's
// log.
class Logger {
public:
    static inline LogLevel MaxLogLevel = Engine::DebugBuild ? LogLevel::Debug_1 : LogLevel::Always;
    static inline bool Enabled = true;

    // Once, by the application. A thread of its own writes messages twice a second, so that nobody waits for
    // the log; a crash then loses the last ones. Without it each is written at once.
    static void InitLoggingSystem(bool threaded);

    static void Log(std::string_view message, LogLevel level = LogLevel::Always);
    static void LogWarning(std::string_view message, LogLevel level = LogLevel::Always);
    static void LogError(std::string_view message, LogLevel level = LogLevel::Always);
    static void LogException(std::exception_ptr error, LogLevel level = LogLevel::Always);
};

} // namespace Ordova
