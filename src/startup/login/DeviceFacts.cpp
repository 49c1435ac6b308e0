/*
 * Fills a login request with facts about the client, the machine, its screen and its graphics.
 * They come from the game's constants, from Linux system files, from SDL and from OpenGL. A system
 * file that can't be read leaves its text empty instead of stopping the login, and screen and
 * graphics are described only if the world has them.
 */
#include "startup/login/DeviceFacts.h"
#include "backend/HelperManager.h"
#include "engine/core/World.h"
#include "engine/platform/Screen.h"
#include "engine/render/Renderer.h"
#include "engine/storage/Files.h"
#include "foundation/ODClientConstants.h"
#include "foundation/ODCommonConstants.h"
#include <GLES3/gl3.h>
#include <SDL_cpuinfo.h>
#include <thread>

namespace Ordova {

// What follows a name in a system file of lines such as "model name : This one"; "" when it isn't there.
static std::string LineOf(const char *file, const std::string &name) {
    // The line break in front lets the search below find a name in the very first line too, and
    // only at the start of a line.
    const std::string text = "\n" + Engine::ReadFile(file).value_or("");
    const size_t line = text.find("\n" + name);
    if (line == text.npos) return "";
    // Skips the separators and an opening quote: PRETTY_NAME="Some System" gives Some System. If
    // nothing follows the name, begin is npos, and the min below keeps substr within the text.
    const size_t begin = text.find_first_not_of("\t :=\"", line + 1 + name.size());
    return text.substr(std::min(begin, text.size()), text.find_first_of("\"\n", begin) - begin);
}
static std::string FirstLine(const char *file) {
    const std::string text = Engine::ReadFile(file).value_or("");
    return text.substr(0, text.find('\n'));
}
static std::string Size(int width, int height) {
    return std::to_string(width) + "x" + std::to_string(height);
}

OrdovaService::LoginRequest DescribeDevice(const Engine::World &world) {
    OrdovaService::LoginRequest request;
    request.Platform = HelperManager::GetPlatform();
    request.Publisher = HelperManager::GetPublisher();
    request.MainVersion = ODCommonConstants::MainVersion;
    request.SubVersion = ODCommonConstants::SubVersion;
    request.ClientVersion = request.EngineVersion = ODClientConstants::Version();

    request.DeviceId = HelperManager::GetDeviceId();
    request.DeviceModel = FirstLine("/sys/class/dmi/id/product_name");
    request.DeviceName = FirstLine("/etc/hostname");
    request.OS = LineOf("/etc/os-release", "PRETTY_NAME");
    // The file repeats the name for each processor; the first one is taken. The thread count is 0
    // where the library can't tell it.
    request.CPUInfo = LineOf("/proc/cpuinfo", "model name") + " (" +
                      std::to_string(std::thread::hardware_concurrency()) + " threads)";
    // In megabytes.
    request.RAM = SDL_GetSystemRAM();

    if (const auto *screen = world.Try<Engine::Screen>()) {
        const auto &display = screen->Display;
        request.WindowResolution = Size(screen->Width(), screen->Height());
        request.FullScreenResolution = Size(display.Width, display.Height);
        request.RefreshRate = display.RefreshRate;
    }
    // OpenGL answers only where a context is current, so it is asked only in a world with a
    // renderer.
    if (world.Try<Engine::Renderer>()) {
        request.GPUInfo = reinterpret_cast<const char *>(glGetString(GL_RENDERER));
        // Only the major version: 3 for OpenGL ES 3.2.
        glGetIntegerv(GL_MAJOR_VERSION, &request.ShaderLevel);
    }
    return request;
}

} // namespace Ordova
