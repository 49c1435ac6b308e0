/*
 * Runs one world behind an HTTP door on the loopback address, with the hub and the live matches on
 * the same io_context. A query goes from an HttpSession through House to Answer, which sorts it by
 * the first part of its path. The world pushes its messages through the hub, and the hub tells the
 * world who comes or goes. Other threads hand their work over with Do, while Stop or a long enough
 * idle time ends Run.
 */
#include "server/Server.h"
#include "engine/core/Log.h"
#include "server/ContentFiles.h"
#include "server/HttpSession.h"
#include "server/LiveMatches.h"
#include "server/Presence.h"
#include "server/live/LiveDoor.h"
#include <future>

namespace OrdovaServer {

constexpr int IdleSecondsUntilEnd = 60;

// Context stands first because members below are built on it, and Matches stands before Live,
// which takes it. Members are destroyed in the reverse order, so keep this one.
struct Server::Network {
    asio::io_context Context{1};
    Tcp::acceptor Door;
    asio::steady_timer End{Context}, Pause{Context};
    OrdovaServer::Hub Hub{Context};
    HttpSession::House House;
    LiveMatches Matches;
    LiveDoor Live;
    Ticker Second;

    Network(Server &server, Ports ports)
        : Door(Context, {asio::ip::address_v4::loopback(), ports.Http}),
          House{[&server](const HttpQuery &query) { return server.Answer(query); },
                [&server](const std::string &token) { return server.TheWorld.FindSession(token); }, Hub,
                server.Faults},
          Matches(server.TheWorld), Live(Context, Matches, ports.Live),
          Second(Context, std::chrono::seconds(1), [&server] { server.CountIdleSecond(); }) {}

    void EndAfterAnswer() {
        // Closing the door aborts a waiting accept, which ends the loop in Accept. The answer to
        // the query that asked for this hasn't been sent yet, so the context runs on for 100 ms.
        Door.close();
        End.expires_after(std::chrono::milliseconds(100));
        End.async_wait([this](ErrorCode) { Context.stop(); });
    }
    void Accept() {
        Door.async_accept([this](ErrorCode error, Tcp::socket socket) {
            if (error == asio::error::operation_aborted) return;
            if (!error) std::make_shared<HttpSession>(std::move(socket), House)->Read();
            // The next accept always goes through this timer: at once after a success, after 100
            // ms on an error, so that a lasting error doesn't spin the thread.
            Pause.expires_after(std::chrono::milliseconds(error ? 100 : 0)); // too many are open
            Pause.async_wait([this](ErrorCode) { Accept(); });
        });
    }
};

Server::Server(const std::string &file, Ports ports)
    : TheWorld(file), mNetwork(std::make_unique<Network>(*this, ports)) {
    // No handler runs before Run does, so these hooks are in place before the first query. The
    // door listens already, and early connections wait there.
    TheWorld.OnPush = [this](const Visit::Pushed &push) { mNetwork->Hub.Push(push); };
    TheWorld.HasLine = [this](const std::string &userId) { return mNetwork->Hub.HasLine(userId); };
    mNetwork->Hub.OnComeOrGo = [this](const std::string &userId, bool isThere) {
        TheWorld.Do([&](Visit &visit) { ComeOrGo(visit, userId, isThere); });
    };
    TheWorld.LivePort = mNetwork->Live.Port();
    TheWorld.Live = &mNetwork->Live.Matches();
    mNetwork->Accept();
}
Server::~Server() {
    Faults = {}; // answers held back end before the network does
}

uint16_t Server::Port() const {
    // Asks the socket, because with port 0 the system has chosen the number.
    return mNetwork->Door.local_endpoint().port();
}
void Server::Run() {
    // An exception leaves run() without stopping the context, so the loop simply enters it again;
    // only a normal return, after a stop, ends it.
    for (;;) try {
            return void(mNetwork->Context.run());
        } catch (...) { // one connection's trouble isn't the others'
            Engine::Log(Engine::LogKind::Error, Engine::Describe(std::current_exception()));
        }
}
void Server::Stop() {
    mNetwork->Context.stop();
}
void Server::Do(const std::function<void()> &action) {
    // The task may live on this stack because get() waits until it has run, and rethrows here what
    // the action threw. Call it only while another thread is in Run: on the server's own thread it
    // would wait for itself forever.
    std::packaged_task<void()> task(action);
    auto done = task.get_future();
    asio::post(mNetwork->Context, [&task] { task(); });
    done.get();
}

bool Server::IsBusy() const {
    return mNetwork->Hub.Lines() > 0 || mNetwork->Live.IsBusy();
}
void Server::CountIdleSecond() {
    // Counts seconds in a row: a connected line or any query, see Answer, sets it back to 0.
    mIdleSeconds = IsBusy() ? 0 : mIdleSeconds + 1;
    if (EndsWhenIdle && mIdleSeconds >= IdleSecondsUntilEnd) Stop();
}
void Server::CutHubLines() {
    mNetwork->Hub.CutLines();
}

HttpReply Server::Answer(const HttpQuery &query) {
    mIdleSeconds = 0;
    if (OnQuery) OnQuery(query);
    const std::string area = query.Path.substr(0, query.Path.find('/'));
    // "api/a/b" gives the area "api" and the rest "a/b". Without a slash the area is the whole
    // path, and min keeps substr within it: "makeroom" has 8 characters, so the rest starts at 8,
    // not 9, and is empty.
    const std::string rest = query.Path.substr(std::min(area.size() + 1, query.Path.size()));
    if (area == "api") {
        if (query.Method != "POST") return {.Status = 405};
        ApiAnswer answer = TheWorld.Answer({rest, query.Token, query.Id, query.Body});
        if (IsTalkative) Engine::Log(Engine::LogKind::Normal, rest + ": " + std::to_string(answer.Status));
        return {.Status = answer.Status, .Body = std::move(answer.Body)};
    }
    if (area == "signalr") {
        const auto session = TheWorld.FindSession(query.Token);
        return session ? mNetwork->Hub.Answer(query, *session) : HttpReply{.Status = 401};
    }
    if (area == "makeroom") {                               // for a server of another build
        if (query.Method != "POST") return {.Status = 405}; // no page in a browser ends it
        if (IsBusy()) return {.Status = 409};
        mNetwork->EndAfterAnswer();
        return {};
    }
    if (area == "content") return ContentFile(rest);
    if (area == "crossdomain.xml") return {.Body = "<cross-domain-policy/>\n", .Type = "text/xml"};
    return {.Status = 404};
}

} // namespace OrdovaServer
