#include "engine/storage/FolderLock.h"
#include <cerrno>
#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

namespace Engine {

// Where nothing can be written, nothing can be overwritten either.
FolderLock::FolderLock(const std::filesystem::path &folder)
    : mFile(open((folder / "lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600)) {
    mIsTaken = mFile >= 0 && flock(mFile, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK;
}
FolderLock::~FolderLock() {
    if (mFile >= 0) close(mFile);
}

} // namespace Engine
