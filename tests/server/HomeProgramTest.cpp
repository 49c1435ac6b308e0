/*
 * Runs the real server program as a separate process in a folder of its own and talks to it by
 * HTTP over loopback. The tests check that answered changes outlive a kill, that one server serves
 * a folder and gives way to another build, and that the exit code tells why a start failed. Start
 * launches a process, the file in the folder gives its port, LogIn tries until it answers, and End
 * waits for the exit code. A test therefore logs in before it relies on a running server.
 */
#include "server/HomeProgram.h"
#include "protocol/GameData.h"
#include "server/Database.h"
#include "server/LockFile.h"
#include "support/Await.h"
#include "support/LocalServer.h"
#include "support/TestPlayer.h"
#include <arpa/inet.h>
#include <atomic>
#include <filesystem>
#include <fstream>
#include <spawn.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

using namespace OrdovaServer;
using namespace OrdovaService;
namespace fs = std::filesystem;

namespace {

// The real program, in a folder of its own.
struct HomeProgram : testing::Test {
    const fs::path Folder = fs::path(testing::TempDir()) / ("server" + RandomText(8));
    // Started and not yet waited for: Start adds a process, End takes it out.
    std::vector<pid_t> Running;

    HomeProgram() { fs::create_directories(Folder); }
    ~HomeProgram() override {
        for (const pid_t process : Running) End(process, SIGKILL);
        fs::remove_all(Folder);
    }
    pid_t Start(const fs::path &program = SERVER_PROGRAM) {
        const std::string name = program, folder = "BILLIARDS_SERVER=" + Folder.string();
        char *const arguments[] = {const_cast<char *>(name.c_str()), nullptr};
        // The program gets this one variable and nothing else from the environment of the tests.
        char *const environment[] = {const_cast<char *>(folder.c_str()), nullptr};
        pid_t process = 0;
        EXPECT_EQ(posix_spawn(&process, name.c_str(), nullptr, nullptr, arguments, environment), 0);
        Running.push_back(process);
        return process;
    }
    // Without a signal it waits until the process ends by itself. The exit code means something
    // only then, so callers that kill ignore it.
    int End(pid_t process, int signal = 0) { // waits for it
        if (signal) kill(process, signal);
        int status = 0;
        waitpid(process, &status, 0);
        std::erase(Running, process);
        return WEXITSTATUS(status);
    }
    // Read afresh each time, because the port is known only once a server has written it; 0 stands
    // for none.
    int Port() const { return ServerFile::Read(Folder).Port; }

    // A connection to the server; -1 when nobody listens.
    int Connect() const {
        const int line = socket(AF_INET, SOCK_STREAM, 0);
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_port = htons(uint16_t(Port()));
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        // On success the caller owns the socket and has to close it.
        if (Port() && connect(line, reinterpret_cast<sockaddr *>(&address), sizeof address) == 0) return line;
        close(line);
        return -1;
    }
    // The body of the answer; nothing when none came.
    std::string Post(const std::string &path, const std::string &body, const std::string &token = "") const {
        const int line = Connect();
        if (line < 0) return "";
        // Asking for the connection to be closed makes the server end the stream, which is what
        // ends the loop below.
        const std::string request = "POST /api/" + path +
                                    " HTTP/1.1\r\nConnection: close\r\nAuthorization: Bearer " + token +
                                    "\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body;
        // The server may be killed at this moment; without the flag, writing to a closed
        // connection could end the test itself by SIGPIPE.
        send(line, request.data(), request.size(), MSG_NOSIGNAL);
        std::string answer;
        char buffer[65536];
        for (ssize_t count; (count = recv(line, buffer, sizeof buffer, 0)) > 0;)
            answer.append(buffer, size_t(count));
        close(line);
        const size_t head = answer.find("\r\n\r\n");
        // An answer cut off within its head counts as none.
        return head == answer.npos ? "" : answer.substr(head + 4);
    }
    std::string LogIn() const { // as soon as it listens
        std::string answer;
        Await([&] { return !answer.empty(); },
              [&] {
                  answer = Post(Calls::Login.Path, R"({"LoginProvider":6,"GuestLoginData":{"DeviceId":"me"},)"
                                                   R"("MainVersion":1,"SubVersion":37})");
              });
        const auto login = Engine::ReadJson<ResponseResult<LoginResponse>>(answer);
        return login && login->Data.LoginData ? login->Data.LoginData->Token : "";
    }
};

} // namespace

TEST_F(HomeProgram, AKillLosesNothingThatWasAnswered) {
    // Runs on over all rounds, so the numbers sent keep growing and an older stored one can't pass
    // for the latest.
    std::atomic<int> answered = 0;
    int port = 0;
    for (int round = 0; round < 5; ++round) {
        const pid_t server = Start();
        const std::string token = LogIn();
        if (port) EXPECT_EQ(Port(), port) << "stored addresses contain it";
        port = Port();
        std::atomic<bool> isSilent = false;
        // The target is fixed before the thread starts: five more answers in round 0, six more in
        // round 1.
        std::thread killer([&, last = answered + 5 + round] {
            while (answered < last && !isSilent) std::this_thread::yield();
            kill(server, SIGKILL); // while it works on the next one
        });
        while (!Post(Calls::SetCamera.Path, std::to_string(answered + 1), token).empty()) ++answered;
        // Releases the killer if the answers stopped before its target, or join would wait
        // forever.
        isSilent = true;
        killer.join();
        End(server);

        const pid_t next = Start();
        LogIn();
        // Uses the token from before the kill, so the login has to survive as well.
        const auto data =
            Engine::ReadJson<ResponseResult<GameData>>(Post(Calls::GetGameData.Path, "\"\"", token));
        ASSERT_TRUE(data && data->Succeeded());
        // The request under way may have been stored without an answer: after 5 answers both 5 and
        // 6 are right, but 4 would be a loss.
        EXPECT_GE(data->Data.LastCameraSetting.value_or(0), answered.load());
        End(next, SIGKILL);
    }
}

TEST_F(HomeProgram, AnIdleServerMakesRoomForAnotherBuild) {
    const pid_t old = Start();
    LogIn();
    // The second process of the same build leaves by itself, and the first goes on.
    EXPECT_EQ(End(Start()), int(ServerEnd::Done)) << "one server is enough";
    const fs::path other = Folder / "another-build";
    // The bytes are the same, yet the copy counts as another build.
    fs::copy_file(SERVER_PROGRAM, other);
    Start(other);
    // No signal is sent: the old server has to make room by itself.
    EXPECT_EQ(End(old), int(ServerEnd::Done));
    EXPECT_FALSE(LogIn().empty());
    EXPECT_EQ(ServerFile::Read(Folder).Build, BuildOf(other));
}

TEST_F(HomeProgram, ASilentServerOfAnotherBuildKeepsNobodyWaiting) {
    LocalServer silent([](auto &) { return ""; });
    LockFile file(Folder);
    // The test holds the lock and names the silent server's port in the file, so the program finds
    // what looks like a running server.
    ASSERT_TRUE(file.Lock());
    file.Write({std::stoi(silent.Url.substr(silent.Url.rfind(':') + 1)), 0, "another"});
    EXPECT_EQ(End(Start()), int(ServerEnd::OtherBuildBusy));
}

TEST_F(HomeProgram, SaysWhyItCannotReadTheStore) {
    // The temporary creates the store and closes it again at the end of the line.
    Store(Folder / "world.db");
    // SQLite wants a file of this name for its shared memory, and a folder in its place stops it.
    fs::create_directory(Folder / "world.db-shm"); // it can't be used just now, as when the disk is full
    EXPECT_EQ(End(Start()), int(ServerEnd::StoreClosed));
    fs::remove(Folder / "world.db-shm");
    // A version far above the program's own, as a later build would leave it.
    Database(Folder / "world.db").Do("PRAGMA user_version = 1000");
    EXPECT_EQ(End(Start()), int(ServerEnd::StoreNewer));
    fs::resize_file(Folder / "world.db", 0);
    // Without SQLite's header this is no database any more, which must be told apart from one that
    // is merely closed or newer.
    std::ofstream(Folder / "world.db") << std::string(5000, 'x');
    EXPECT_EQ(End(Start()), int(ServerEnd::StoreDamaged));
}
