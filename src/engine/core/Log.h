#pragma once
#include <exception>
#include <functional>
#include <string>
#include <string_view>

namespace Engine {
#ifdef __OPTIMIZE__
constexpr bool DebugBuild = false;
#else
constexpr bool DebugBuild = true;
#endif

enum class LogKind { Normal, Warning, Error, Exception };

// The engine's log: one line a message on standard error, unless a sink takes them.
void Log(LogKind kind, std::string_view message);
using LogSink = std::function<void(LogKind, std::string_view)>;
LogSink SetLogSink(LogSink sink); // answers with the sink before; an empty one is standard error

std::string Describe(std::exception_ptr error);
} // namespace Engine
