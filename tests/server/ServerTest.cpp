/*
 * Talks to a running server over HTTP and a WebSocket, as a game would, and checks what comes
 * back. The fixture makes a player, keeps its token for later requests and gathers the hub's
 * frames as parsed JSON. The client's calls are asynchronous, so the helpers run frames of a test
 * world until the awaited answer or push is there. The last test uses no fixture and runs a bare
 * server on its own thread.
 */
#include "engine/net/HttpClient.h"
#include "engine/net/WebSocket.h"
#include "support/Await.h"
#include "support/ServerAtTest.h"
#include "support/TestPlayer.h"
#include "support/TestWorld.h"
#include <nlohmann/json.hpp>

using namespace OrdovaServer;
using Json = nlohmann::json;
using Kind = Fault::Kind;

namespace {

struct ServerTest : testing::Test {
    ServerAtTest Server;
    TestWorld World;
    Engine::HttpClient &Http = World.Root().Add<Engine::HttpClient>();
    Engine::WebSocket &Line = World.Root().Add<Engine::WebSocket>();
    std::string Token, UserId;
    std::vector<Json> Frames; // from the hub

    ServerTest() {
        Server.Do([this](OrdovaServer::Server &server) {
            const TestPlayer player(server.TheWorld);
            Token = player.Login.Token;
            UserId = player.UserId;
        });
        Line.Received.Add([this](const std::string &text) { Frames.push_back(Json::parse(text)); });
    }
    void WaitUntil(const std::function<bool()> &done) {
        Await(done, [this] { World.Frame(0); });
    }
    Engine::HttpRequest Request(const std::string &path) {
        return {Server.Url() + path, {{"Authorization", "Bearer " + Token}}, {}, 10};
    }
    // Blocks until the answer is in. The callback writes to a local by reference, so this must not
    // return before it has run.
    Engine::HttpAnswer Ask(const std::string &path) {
        std::optional<Engine::HttpAnswer> answer;
        Http.Get(&Http, Request(path), [&](const auto &came) { answer = came; });
        WaitUntil([&] { return answer.has_value(); });
        return *answer;
    }
    void Push(int number) {
        Server.Visit([&](Visit &visit) { visit.Push(UserId, "OnMailItemReceived", number); });
    }
    // A frame without "M" counts as having no calls. The payload is the third argument of a call
    // and is read as a string, so Push(1) shows up here as "1".
    std::vector<std::string> Pushed() const {
        std::vector<std::string> arguments;
        for (const Json &frame : Frames)
            for (const Json &call : frame.value("M", Json::array())) arguments.push_back(call["A"][2]);
        return arguments;
    }
};

} // namespace

TEST_F(ServerTest, TheHubDeliversWhatACutLineMissed) {
    const std::string hub =
        "connectionData=%5B%7B%22name%22%3A%22ordovahub%22%7D%5D&clientProtocol=1.5&connectionToken=" +
        Json::parse(Ask("signalr/negotiate").Body)["ConnectionToken"].get<std::string>();
    const auto open = [&](const std::string &how) {
        // Cutting off the four letters of "http" and putting "ws" in front keeps the rest of the
        // address as it was.
        Line.Open({"ws" + Request("signalr/" + how + "&" + hub).Url.substr(4),
                   {{"Authorization", "Bearer " + Token}}});
    };
    bool closed = false;
    Line.Closed.Add([&](const auto &) { closed = true; });
    open("connect?transport=webSockets");
    WaitUntil([&] { return !Frames.empty(); });
    EXPECT_EQ(Frames[0]["S"], 1);
    EXPECT_EQ(Json::parse(Ask("signalr/start?" + hub).Body)["Response"], "started");
    Push(1);
    WaitUntil([&] { return Pushed().size() == 1; });

    Server.CutHubLines();
    // The second push must come while no line is open, or it could still travel over the old one
    // and the replay would go untested.
    WaitUntil([&] { return closed; });
    Push(2);
    // "C" of the last frame tells the server how far this client got, so that it can send what was
    // pushed after that.
    open("reconnect?transport=webSockets&messageId=" + Frames.back()["C"].get<std::string>());
    WaitUntil([&] { return Pushed().size() == 2; });
    Push(3);
    WaitUntil([&] { return Pushed().size() == 3; });
    EXPECT_EQ(Pushed(), (std::vector<std::string>{"1", "2", "3"}));
    EXPECT_EQ(Frames.back()["M"][0]["H"], "OrdovaHub");

    closed = false;
    Server.CutHubLines();
    WaitUntil([&] { return closed; });
    closed = false;
    for (int i = 0; i < 8; ++i) // more than a game takes at once
        Server.Visit(
            [&](Visit &visit) { visit.Push(UserId, "OnMailItemReceived", std::string(200'000, 'x')); });
    open("reconnect?transport=webSockets&messageId=" + Frames.back()["C"].get<std::string>());
    // Stops on a close too, so that a dropped line fails the next check instead of leaving the
    // test waiting. The three earlier pushes are still in Frames, hence 3 + 8.
    WaitUntil([&] { return closed || Pushed().size() == 3 + 8; });
    EXPECT_FALSE(closed);

    Token = "wrong";
    EXPECT_EQ(Ask("signalr/negotiate").Status, 401);
}

TEST_F(ServerTest, FailsOnOrder) {
    const std::string file = "content/aiuser/AiLevels.xml";
    const std::string whole = Ask(file).Body;
    EXPECT_GT(whole.size(), 1000u);
    Server.Order({Kind::Status, file, 503});
    Server.Order({Kind::NoAnswer, file}); // games try this once more when the line was an old one
    Server.Order({Kind::NoAnswer, file});
    Server.Order({Kind::HalfAnswer, file});
    EXPECT_EQ(Ask("crossdomain.xml").Status, 200) << "not its turn";
    EXPECT_EQ(Ask(file).Status, 503);
    // This request takes both NoAnswer orders, as the client tries again on a new line. The next
    // one gets the half answer, which also ends with status 0.
    EXPECT_EQ(Ask(file).Status, 0);
    EXPECT_EQ(Ask(file).Status, 0);
    EXPECT_EQ(Ask(file).Body, whole);

    Server.Order({Kind::LateAnswer, file});
    std::optional<int> status;
    Http.Get(&Http, Request(file), [&](const auto &answer) { status = answer.Status; });
    // A full round trip for another path shows that the held answer does not block the server.
    Ask("crossdomain.xml");
    EXPECT_FALSE(status);
    Server.LetGo();
    WaitUntil([&] { return status.has_value(); });
    EXPECT_EQ(status, 200);
}

TEST_F(ServerTest, HandsOutContentAndNothingElse) {
    EXPECT_EQ(Ask("content/images/flags/circle/South%20Africa.png").Status, 200);
    // Steps to the parent folder, plain and percent-encoded, an absolute path behind a double
    // slash, folders instead of files, and a path outside the content.
    for (const char *path : {"content/../../README.md", "content/%2e%2e/%2e%2e/README.md",
                             "content//etc/passwd", "content/images", "content/", "elsewhere"})
        EXPECT_EQ(Ask(path).Status, 404) << path;
}

TEST_F(ServerTest, ObeysNoWebPage) {
    const auto status = [&](const char *field, const std::string &value) {
        Engine::HttpRequest request = Request("api/user/getuserdata/");
        request.Headers[field] = value;
        request.Body = "\"\"";
        std::optional<int> status;
        Http.Post(&Http, request, [&](const auto &answer) { status = answer.Status; });
        WaitUntil([&] { return status.has_value(); });
        return *status;
    };
    EXPECT_EQ(status("Host", "localhost:" + std::to_string(Server.Port())), 200);
    EXPECT_EQ(status("Host", "page.example:" + std::to_string(Server.Port())), 403);
    EXPECT_EQ(status("Origin", "http://page.example"), 403);
    // Browsers send "null" as the origin of sandboxed pages, so it is refused like a foreign one.
    EXPECT_EQ(status("Origin", "null"), 403);
}

TEST(Server, EndsAMinuteAfterItsLastRequest) {
    Server server;
    bool ended = false;
    std::thread running([&] {
        server.Run();
        ended = true;
    });
    server.Do([&] {
        for (int second = 0; second < 60; ++second) server.CountIdleSecond();
    });
    // Returns once Run has ended, and only then may the plain bool be read, as the other thread
    // writes it.
    running.join();
    EXPECT_TRUE(ended);
}
