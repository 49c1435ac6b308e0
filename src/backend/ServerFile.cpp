#include "backend/ServerFile.h"
#include "engine/storage/Files.h"
#include "foundation/QuickConfig.h"
#include <fcntl.h>
#include <unistd.h>

namespace OrdovaService {
namespace fs = std::filesystem;

fs::path ServerFile::Folder() {
    if (const char *own = std::getenv("BILLIARDS_SERVER"); own && *own) return own;
    const char *home = std::getenv("HOME");
    return (home ? fs::path(home) / ".local/share" : fs::temp_directory_path()) / "billiards/server";
}

ServerFile ServerFile::Read(const fs::path &folder) {
    const auto text = Engine::ReadFile(folder / "server.lock");
    if (!text) return {};
    try {
        Ordova::QuickConfig lines;
        lines.ReadConfigFromText(*text);
        return {std::stoi(lines.Require("port")), std::stoi(lines.Require("live")), lines.Require("build")};
    } catch (const std::exception &) { // it is just being written
        return {};
    }
}
bool ServerFile::IsLocked(const fs::path &folder) { // asks only: a lock of ours could keep a server away
    const int file = open((folder / "server.lock").c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0) return false;
    flock lock{};
    lock.l_type = F_RDLCK;
    lock.l_start = SpeakingByte;
    lock.l_len = 1;
    const bool isKnown = fcntl(file, F_OFD_GETLK, &lock) == 0;
    close(file);
    return !isKnown || lock.l_type != F_UNLCK;
}
std::string ServerFile::Text() const {
    return "port = " + std::to_string(Port) + "\nlive = " + std::to_string(LivePort) + "\nbuild = " + Build +
           "\n";
}

std::string BuildOf(const fs::path &program) {
    std::error_code error;
    const auto written = fs::last_write_time(program, error);
    if (error) return "";
    return std::to_string(fs::file_size(program, error)) + "-" +
           std::to_string(written.time_since_epoch().count());
}

} // namespace OrdovaService
