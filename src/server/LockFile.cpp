/*
 * Holds one server per folder: Lock opens server.lock and takes a write lock on its byte 0, and
 * Write replaces the text through the same handle.
 */
#include "server/LockFile.h"
#include <fcntl.h>
#include <unistd.h>

namespace OrdovaServer {

static void Expect(bool succeeded, const std::filesystem::path &folder) {
    if (!succeeded)
        throw std::filesystem::filesystem_error("can't write", folder, {errno, std::generic_category()});
}

LockFile::~LockFile() {
    if (mHandle >= 0) close(mHandle);
}
bool LockFile::Lock() {
    if (mHandle < 0) mHandle = open((mFolder / "server.lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    Expect(mHandle >= 0, mFolder);
    return LockByte(0);
}
bool LockFile::LockByte(int which) {
    flock byte{};
    byte.l_type = F_WRLCK;
    byte.l_start = which;
    // F_OFD_SETLK ties the lock to this open handle and doesn't wait: a byte held elsewhere gives
    // false.
    byte.l_len = 1;
    return fcntl(mHandle, F_OFD_SETLK, &byte) == 0;
}
void LockFile::Write(const OrdovaService::ServerFile &content) { // in place: another file wouldn't be locked
    const std::string text = content.Text();
    const auto size = ssize_t(text.size());
    // Cutting comes second, so a shorter text leaves no tail of a longer one.
    Expect(pwrite(mHandle, text.data(), text.size(), 0) == size && ftruncate(mHandle, size) == 0, mFolder);
    if (!content.Build.empty()) LockByte(OrdovaService::ServerFile::SpeakingByte);
}

} // namespace OrdovaServer
