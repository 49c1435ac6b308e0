#include "engine/core/Log.h"
#include "server/HomeProgram.h"
#include <sys/resource.h>
#include <sys/stat.h>

using namespace OrdovaService;

// Stands in, on this machine, for everything that the game reaches over the net. The game starts it when it
// is needed; it ends by itself.
int main() {
    umask(077); // nobody else reads what players own, nor their tokens
    rlimit files{};
    getrlimit(RLIMIT_NOFILE, &files);
    files.rlim_cur = files.rlim_max; // each player takes a few
    setrlimit(RLIMIT_NOFILE, &files);
    try {
        return int(OrdovaServer::ServeAtHome(ServerFile::Folder(), BuildOf("/proc/self/exe")));
    } catch (const std::exception &error) {
        Engine::Log(Engine::LogKind::Error, std::string("The server can't go on: ") + error.what());
        return int(ServerEnd::Failed);
    }
}
