/*
 * Turns a moment in time into the full path of a log file: the user's folder, then "Log", then the
 * date and time in the local zone. Nothing here creates the folder or opens a file.
 */
#include "foundation/FileLogger.h"
#include "engine/storage/Files.h"
#include <ctime>

namespace Ordova {

std::filesystem::path FileLogger::DefaultPath() {
    return Engine::UserFolder() / "Log";
}

std::string FileLogger::GetSafeDateString(DateTime dateTime) {
    using namespace std::chrono;
    const auto second = floor<seconds>(dateTime);
    const std::time_t time = system_clock::to_time_t(second);
    std::tm parts{};
    char date[32], fraction[8];
    std::strftime(date, sizeof date, "%d.%m.%y - %H.%M.%S", localtime_r(&time, &parts));
    // Tenths of a millisecond since the whole second, 0 to 9999: 123.4 ms give ".1234".
    std::snprintf(fraction, sizeof fraction, ".%04d", int((dateTime - second) / 100us));
    return std::string(date) + fraction;
}

void FileLogger::UpdateFullPath(DateTime dateTime) {
    FullPath = DefaultPath() / (GetSafeDateString(dateTime) + ".log");
}

} // namespace Ordova
