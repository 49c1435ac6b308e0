#include "server/LockFile.h"
#include "engine/storage/Files.h"
#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

namespace OrdovaServer {

LockFile::~LockFile() {
    if (mHandle >= 0) close(mHandle);
}
bool LockFile::Lock() {
    if (mHandle < 0) mHandle = open(mFile.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    if (mHandle < 0)
        throw std::filesystem::filesystem_error("can't write", mFile,
                                                std::error_code(errno, std::generic_category()));
    return flock(mHandle, LOCK_EX | LOCK_NB) == 0;
}
void LockFile::Write(uint16_t port, const std::string &build) { // in place: another file wouldn't be locked
    const std::string text = "port = " + std::to_string(port) + "\nbuild = " + build + "\n";
    if (pwrite(mHandle, text.data(), text.size(), 0) != ssize_t(text.size()) ||
        ftruncate(mHandle, off_t(text.size())))
        throw std::filesystem::filesystem_error("can't write", mFile,
                                                std::error_code(errno, std::generic_category()));
}

std::string LockFile::Value(const std::string &name) const {
    const std::string text = "\n" + Engine::ReadFile(mFile).value_or("");
    const std::string key = "\n" + name + " = ";
    const size_t at = text.find(key);
    if (at == text.npos) return {};
    return text.substr(at + key.size(), text.find('\n', at + 1) - at - key.size());
}

std::filesystem::path ServerFolder() {
    if (const char *own = std::getenv("BILLIARDS_SERVER"); own && *own) return own;
    const char *home = std::getenv("HOME");
    return std::filesystem::path(home ? home : "/tmp") / ".local/share/billiards/server";
}

} // namespace OrdovaServer
