#pragma once
#include <chrono>
#include <filesystem>
#include <string_view>

namespace Ordova {

// The log as files, which no build writes: they would fill players' devices. Messages are in the engine's log
// alone. What is fixed is where such files would lie and what they would be called.
class FileLogger {
public:
    using DateTime = std::chrono::system_clock::time_point;
    static inline bool Enabled = true;
    static inline std::filesystem::path FullPath; // of the current file

    static std::filesystem::path DefaultPath();              // their folder
    static std::string GetSafeDateString(DateTime dateTime); // "05.03.21 - 14.07.09.1234", on this clock
    static void UpdateFullPath(DateTime dateTime);
    static void WriteLine(std::string_view /*message*/) {}
};

} // namespace Ordova
