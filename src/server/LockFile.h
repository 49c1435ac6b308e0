#pragma once
#include <cstdint>
#include <filesystem>
#include <string>

namespace OrdovaServer {

// Says that a server runs for this user, and where. Games read it:
//
//     port = 41234
//     build = 2026-12-25 10:30:00
//
// It is locked while the server lives. What it says outlives the server: the next one takes the same port,
// because addresses that games have stored contain it.
class LockFile {
public:
    explicit LockFile(std::filesystem::path file) : mFile(std::move(file)) {}
    ~LockFile();
    LockFile(const LockFile &) = delete;

    bool Lock(); // false: another server has it
    void Write(uint16_t port, const std::string &build);

    uint16_t Port() const { return uint16_t(std::atoi(Value("port").c_str())); } // 0: none yet
    std::string Build() const { return Value("build"); }

private:
    std::string Value(const std::string &name) const;
    const std::filesystem::path mFile;
    int mHandle = -1;
};

// The folder of the server's files: ~/.local/share/billiards/server, or what BILLIARDS_SERVER names.
std::filesystem::path ServerFolder();

} // namespace OrdovaServer
