#include "engine/storage/Files.h"
#include <cstdlib>
#include <fcntl.h>
#include <fstream>
#include <map>
#include <unistd.h>
#include <vector>

namespace Engine {
namespace fs = std::filesystem;
static fs::path sUserFolder;

static fs::path UsualFolder() {
    if (const char *own = std::getenv(UserFolderVariable); own && *own) return own;
    if (const char *data = std::getenv("XDG_DATA_HOME"); data && *data == '/')
        return fs::path(data) / "billiards";
    const char *home = std::getenv("HOME");
    return (home ? fs::path(home) / ".local/share" : fs::temp_directory_path()) / "billiards";
}
fs::path UserFolder() {
    if (sUserFolder.empty()) sUserFolder = UsualFolder();
    std::error_code error; // whoever writes there notices
    fs::create_directories(sUserFolder, error);
    return sUserFolder;
}
void SetUserFolder(fs::path folder) {
    sUserFolder = std::move(folder);
}
fs::path ContentFolder() {
    return CONTENT_FOLDER;
}

std::optional<std::string> ReadFile(const fs::path &path) {
    std::ifstream file(path, std::ios::binary);
    if (!file || fs::is_directory(path)) return {};
    return std::string(std::istreambuf_iterator<char>(file), {});
}

static std::map<std::string, std::string> ReadTexts(const fs::path &folder) {
    std::map<std::string, std::string> texts;
    for (const auto &file : fs::recursive_directory_iterator(folder)) {
        const std::string kind = file.path().extension();
        if (kind == ".txt" || kind == ".json" || kind == ".xml" || kind == ".glsl")
            texts[file.path().lexically_relative(folder)] = ReadFile(file).value_or("");
    }
    return texts;
}
std::optional<std::string> ReadContent(const std::string &name) {
    static const auto texts = ReadTexts(ContentFolder());
    const auto found = texts.find(name);
    return found == texts.end() ? std::optional<std::string>() : found->second;
}

static bool WriteAll(int file, std::string_view bytes) {
    while (!bytes.empty()) {
        const ssize_t written = write(file, bytes.data(), bytes.size());
        if (written <= 0) return false;
        bytes.remove_prefix(size_t(written));
    }
    return fsync(file) == 0;
}
// Under a name of its own at first; "" when it can't be written.
static const std::string Unfinished = ".new"; // followed by the program's number
static std::string WriteFresh(const fs::path &path, std::string_view bytes, int rights) {
    const std::string fresh = path.string() + Unfinished + std::to_string(getpid());
    const int file = open(fresh.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, rights);
    if (file < 0) return {};
    const bool written = WriteAll(file, bytes);
    if (close(file) == 0 && written) return fresh;
    unlink(fresh.c_str());
    return {};
}
bool WriteFile(const fs::path &path, std::string_view bytes) {
    const std::string fresh = WriteFresh(path, bytes, 0644);
    if (fresh.empty()) return false;
    const bool moved = rename(fresh.c_str(), path.c_str()) == 0;
    if (!moved) unlink(fresh.c_str());
    return moved;
}
void RemoveUnfinishedFiles(const fs::path &folder) {
    std::error_code error;
    std::vector<fs::path> found;
    for (const auto &file : fs::directory_iterator(folder, error)) {
        const std::string end = file.path().extension();
        const bool isNumbered = end.find_first_not_of("0123456789", Unfinished.size()) == end.npos;
        if (end.starts_with(Unfinished) && end != Unfinished && isNumbered) found.push_back(file.path());
    }
    for (const fs::path &file : found) fs::remove(file, error);
}
bool MakeSecretFile(const fs::path &path, std::string_view bytes) {
    const std::string fresh = WriteFresh(path, bytes, 0600);
    const bool made = !fresh.empty() && link(fresh.c_str(), path.c_str()) == 0; // never in place of another
    unlink(fresh.c_str());
    return made;
}
} // namespace Engine
