#include "engine/core/Log.h"
#include "engine/platform/Window.h"
#include "server/ServerThread.h"
#include "startup/GameApplication.h"
#include <cstdio>
#include <cstdlib>
#include <malloc.h>
#include <unistd.h>

// Players see what goes wrong, and a fault that comes back every frame only once. Whoever sets BILLIARDS_LOG
// sees everything.
static void KeepLogQuiet() {
    if (std::getenv("BILLIARDS_LOG")) return;
    Engine::SetLogSink([last = std::string()](Engine::LogKind kind, std::string_view message) mutable {
        if (kind == Engine::LogKind::Normal || message == last) return;
        last = message;
        std::fprintf(stderr, "%s\n", last.c_str());
    });
}

int main(int count, char **arguments) {
    mallopt(M_ARENA_MAX, 1); // else memory of every thread that decoded pictures stays with the game
    setenv("SDL_VIDEO_X11_WMCLASS", "Billiards", false); // what desktops call the program of a window
    KeepLogQuiet();
    if (count == 2 && arguments[1] == std::string_view("--help"))
        return std::puts(Ordova::GameOptions::Usage) < 0;
    try {
        auto options = Ordova::GameOptions::Read({arguments + 1, arguments + count});
        std::optional<OrdovaServer::ServerThread> own; // gone with the run, and all that it kept
        if (options.IsSample()) options.Backend = own.emplace().Url();
        Ordova::GameApplication(options).Run();
        return 0;
    } catch (const Ordova::UsageError &error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 2;
    } catch (const std::exception &error) {
        std::fprintf(stderr, "The game can't go on: %s\n", error.what());
        if (!isatty(STDERR_FILENO)) Engine::Window::ShowFault("The game can't go on", error.what());
        return 1;
    }
}
