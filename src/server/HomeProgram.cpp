/*
 * Runs the server for one folder and sees to it that only one holds the folder's lock. ServeAtHome
 * calls Serve, which takes the lock through TakeOver, opens the server on the ports used before,
 * writes the real ports and the build into the lock file and runs it. A server of another build is
 * asked over HTTP to make room; one of the same build is left alone, and that counts as success.
 */
#include "server/HomeProgram.h"
#include "engine/core/Log.h"
#include "server/LockFile.h"
#include "server/Server.h"
#include "server/Sockets.h"
#include <thread>

namespace OrdovaServer {
namespace fs = std::filesystem;
using OrdovaService::ServerEnd;
using std::chrono::milliseconds;

// 100 waits of 50 milliseconds, so 5 seconds in all.
constexpr int LongestGoodbye = 100; // twentieths of a second
constexpr std::chrono::seconds LongestAnswer(2);

// Whether the server there ends now. One that can't be reached is about to; one that says nothing is busy.
static bool AskToEnd(uint16_t port) {
    asio::io_context context;
    beast::tcp_stream line(context);
    http::request<http::empty_body> request(http::verb::post, "/makeroom", 11);
    request.set(http::field::host, "127.0.0.1");
    request.prepare_payload();
    beast::flat_buffer buffer;
    http::response<http::string_body> answer;
    ErrorCode failure;
    // Wraps the next step of the chain connect, write, read. An error is kept and starts nothing
    // more, so run returns as soon as no step is pending.
    const auto next = [&failure](auto step) {
        return [&failure, step](ErrorCode error, const auto &...) {
            if (!error) return step();
            failure = error;
        };
    };
    const auto read = [&] { http::async_read(line, buffer, answer, next([] {})); };
    const auto write = [&] { http::async_write(line, request, next(read)); };
    // Set once, so the 2 seconds cover connecting, writing and reading together.
    line.expires_after(LongestAnswer);
    line.async_connect({asio::ip::address_v4::loopback(), port}, next(write));
    context.run();
    // A timeout means no and any other failure yes. An answer counts as yes only with status 200.
    return failure ? failure != beast::error::timeout : answer.result() == http::status::ok;
}

// False: another server has it, and keeps it.
static bool TakeOver(LockFile &file, const std::string &build) {
    if (file.Lock()) return true;
    if (file.Read().Build == build || !AskToEnd(uint16_t(file.Read().Port))) return false;
    // The old server may need a while to let go after agreeing, so the lock is tried again and
    // again.
    for (int i = 0; i < LongestGoodbye; ++i) {
        std::this_thread::sleep_for(milliseconds(50));
        if (file.Lock()) return true;
    }
    return false;
}

static std::unique_ptr<Server> Open(const fs::path &folder, Server::Ports ports) {
    const std::string store = folder / "world.db";
    try {
        return std::make_unique<Server>(store, ports);
    } catch (const boost::system::system_error &) { // somebody else took a port
        return std::make_unique<Server>(store);
    }
}

static ServerEnd Serve(const fs::path &folder, const std::string &build) {
    fs::create_directories(folder);
    // Declared before the server, so the server and its store are destroyed first and the lock
    // file object last.
    LockFile file(folder);
    if (!TakeOver(file, build))
        return file.Read().Build == build ? ServerEnd::Done : ServerEnd::OtherBuildBusy;
    const auto before = file.Read();
    // The build stays empty until the ports are known. A second start of the same build meanwhile
    // doesn't take this server for ready, but goes on to ask and wait in TakeOver.
    file.Write({before.Port, before.LivePort, ""});
    const auto server = Open(folder, {uint16_t(before.Port), uint16_t(before.LivePort)});
    // These may differ from the former ports if Open had to do without them.
    file.Write({server->Port(), server->TheWorld.LivePort, build});
    server->IsTalkative = std::getenv("BILLIARDS_LOG");
    Engine::Log(Engine::LogKind::Normal, "The server listens on port " + std::to_string(server->Port()));
    server->Run();
    return ServerEnd::Done;
}

// Turns failures of the store into a ServerEnd and logs them. Other exceptions go on to the
// caller, such as a system_error when the second try in Open fails too.
ServerEnd ServeAtHome(const fs::path &folder, const std::string &build) {
    const auto tell = [](const std::exception &error, ServerEnd end) {
        Engine::Log(Engine::LogKind::Error, error.what());
        return end;
    };
    try {
        return Serve(folder, build);
    } catch (const Store::Unreadable &error) {
        const bool isNewer = error.Why == Store::Unreadable::Reason::Newer;
        return tell(error, isNewer ? ServerEnd::StoreNewer : ServerEnd::StoreDamaged);
    } catch (const fs::filesystem_error &error) {
        return tell(error, ServerEnd::StoreClosed);
    } catch (const DatabaseError &error) {
        return tell(error, ServerEnd::StoreClosed);
    }
}

} // namespace OrdovaServer
