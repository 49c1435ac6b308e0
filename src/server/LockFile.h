#pragma once
#include "backend/ServerFile.h"

namespace OrdovaServer {

// The server's file, locked while it lives: each user has one server.
class LockFile {
public:
    explicit LockFile(std::filesystem::path folder) : mFolder(std::move(folder)) {}
    ~LockFile();
    LockFile(const LockFile &) = delete;

    bool Lock(); // false: another server has it
    void Write(const OrdovaService::ServerFile &content);
    OrdovaService::ServerFile Read() const { return OrdovaService::ServerFile::Read(mFolder); }

private:
    bool LockByte(int which);

    const std::filesystem::path mFolder;
    int mHandle = -1;
};

} // namespace OrdovaServer
