#include "backend/ServerAtHome.h"
#include "backend/WebConfig.h"
#include "engine/storage/Files.h"
#include "foundation/Logger.h"
#include "foundation/QuickConfig.h"
#include <cstring>
#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

namespace Ordova {
namespace fs = std::filesystem;

constexpr double PauseBetweenStarts = 3; // seconds

fs::path ServerAtHome::Folder() {
    if (const char *own = std::getenv("BILLIARDS_SERVER"); own && *own) return own;
    const char *home = std::getenv("HOME");
    return (home ? fs::path(home) / ".local/share" : fs::temp_directory_path()) / "billiards/server";
}

ServerAtHome::ServerAtHome() {
    std::error_code error;
    Program = fs::read_symlink("/proc/self/exe", error).parent_path() / "billiards-server";
}

std::optional<int> ServerAtHome::ReadPort() {
    const auto text = Engine::ReadFile(Folder() / "server.lock");
    if (!text) return {};
    try {
        QuickConfig lines;
        lines.ReadConfigFromText(*text);
        return std::stoi(lines.Require("port"));
    } catch (const std::exception &) { // it is just being written
        return {};
    }
}

bool ServerAtHome::IsKnown() {
    auto &config = World().Get<WebConfig>();
    if (!config.IsAtHome() || mPort) return true;
    mPort = ReadPort();
    if (mPort)
        config.SetPort(*mPort);
    else
        Start();
    return mPort.has_value();
}

void ServerAtHome::Start() {
    if (!World().Get<WebConfig>().IsAtHome()) return;
    mPort.reset(); // it may have to take another one
    if (World().RealTime() < mStartTime + PauseBetweenStarts) return;
    mStartTime = World().RealTime();
    Launch();
}

void ServerAtHome::Launch() {
    if (mProcess) waitpid(mProcess, nullptr, WNOHANG); // nothing shall remain of the one before
    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    posix_spawn_file_actions_addopen(&files, STDIN_FILENO, "/dev/null", O_RDWR, 0);
    if (!std::getenv("BILLIARDS_LOG")) // else it tells what it does, beside the game
        for (int output : {STDOUT_FILENO, STDERR_FILENO})
            posix_spawn_file_actions_adddup2(&files, STDIN_FILENO, output);
    posix_spawn_file_actions_addclosefrom_np(&files, STDERR_FILENO + 1);
    posix_spawnattr_t detached;
    posix_spawnattr_init(&detached);
    posix_spawnattr_setflags(&detached, POSIX_SPAWN_SETSID);

    std::string program = Program;
    char *const arguments[] = {program.data(), nullptr};
    const int error = posix_spawn(&mProcess, program.c_str(), &files, &detached, arguments, environ);
    if (error) Logger::LogError("The server can't be started: " + program + ": " + std::strerror(error));
    posix_spawnattr_destroy(&detached);
    posix_spawn_file_actions_destroy(&files);
}

} // namespace Ordova
