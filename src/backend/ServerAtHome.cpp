#include "backend/ServerAtHome.h"
#include "backend/ServerFile.h"
#include "backend/WebConfig.h"
#include "foundation/Logger.h"
#include <csignal>
#include <cstring>
#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

namespace Ordova {
using namespace OrdovaService;
namespace fs = std::filesystem;

constexpr double PauseBetweenStarts = 1; // seconds

ServerAtHome::ServerAtHome() {
    std::error_code error;
    Program = fs::read_symlink("/proc/self/exe", error).parent_path() / "billiards-server";
}

bool ServerAtHome::IsKnown() {
    auto &config = World().Get<WebConfig>();
    if (!config.IsAtHome() || mPort) return true;
    HearHowItEnded();
    const ServerFile file = ServerFile::IsLocked() ? ServerFile::Read() : ServerFile();
    // The program may have been replaced since this game started it.
    const fs::path program = mProcess ? fs::path("/proc") / std::to_string(mProcess) / "exe" : Program;
    if (!file.Build.empty() && (mIsOtherBuildBusy || file.Build == BuildOf(program))) {
        mPort = file.Port;
        config.SetPort(file.Port);
    } else
        Start();
    return mPort.has_value();
}

void ServerAtHome::Start() {
    if (!World().Get<WebConfig>().IsAtHome()) return;
    mPort.reset(); // it may have to take another one
    HearHowItEnded();
    if (mProcess || World().RealTime() < mStartTime + PauseBetweenStarts) return;
    mStartTime = World().RealTime();
    mIsOtherBuildBusy = false;
    Trouble = nullptr;
    Launch();
}

void ServerAtHome::HearHowItEnded() {
    int status = 0;
    if (!mProcess || waitpid(mProcess, &status, WNOHANG) == 0) return;
    mProcess = 0;
    switch (ServerEnd(WEXITSTATUS(status))) {
    case ServerEnd::OtherBuildBusy:
        mIsOtherBuildBusy = true;
        Logger::LogError("The server is of another build, and busy: this game talks to it all the same.");
        break;
    case ServerEnd::StoreNewer: Trouble = "ID_ProgressIsNewer"; break;
    case ServerEnd::StoreDamaged: Trouble = "ID_ProgressIsDamaged"; break;
    case ServerEnd::StoreClosed: Trouble = "ID_ProgressCantBeSaved"; break;
    default: break;
    }
    if (Trouble) mStartTime = World().RealTime(); // whoever waits hears of it before the next try
}

void ServerAtHome::Launch() {
    std::signal(SIGCHLD, SIG_DFL); // who started the game may have it ignored: then no end is ever heard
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
