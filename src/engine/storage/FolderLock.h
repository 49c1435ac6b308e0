#pragma once
#include <filesystem>

namespace Engine {

// Keeps a folder for one running program, as long as this lives. The file "lock" in it stays behind.
class FolderLock {
public:
    explicit FolderLock(const std::filesystem::path &folder);
    ~FolderLock();
    FolderLock(const FolderLock &) = delete;

    bool IsTaken() const { return mIsTaken; } // by another program

private:
    int mFile = -1;
    bool mIsTaken = false;
};

} // namespace Engine
