#include "engine/net/HttpClient.h"
#include "engine/net/WebAddress.h"
#include "support/Await.h"
#include "support/LocalServer.h"
#include "support/TestWorld.h"
#include <dlfcn.h>
#include <gmock/gmock.h>
#include <latch>
#include <netdb.h>
using namespace Engine;
using testing::HasSubstr;

// Stands before the system's function: one name server is as good as dead.
static std::latch DeadServerAnswers(1);
extern "C" int getaddrinfo(const char *host, const char *port, const addrinfo *hints, addrinfo **found) {
    if (host == std::string_view("dead.example")) return DeadServerAnswers.wait(), EAI_AGAIN;
    static const auto real = reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
    return real(host, port, hints, found);
}

namespace {
// Shows what it was sent, except at a few addresses.
std::string Answer(const std::string &request) {
    const auto asks = [&](const char *path) { return request.find(path) < request.find('\r'); };
    if (asks("/silent")) return "";
    if (asks("/unchanged")) return "HTTP/1.1 304 Not Modified\r\n\r\n";
    if (asks("/missing")) return "HTTP/1.1 404 Not Found\r\nContent-Length: 4\r\n\r\ngone";
    if (asks("/cut")) return "HTTP/1.1 200 OK\r\nConnection: close\r\nContent-Length: 400\r\n\r\nstart";
    if (asks("/garbage")) return "\1\2 no HTTP \r\n\r\n";
    if (asks("/announced")) return LocalServer::Ok(std::string(100000, 'x'));
    if (asks("/large")) return "HTTP/1.1 200 OK\r\n\r\n" + std::string(100000, 'x');
    const std::string endless(100000, 'x'), chunked = "HTTP/1.1 200 OK\r\nTransfer-Encoding: chunked\r\n\r\n";
    if (asks("/extension")) return chunked + "1;" + endless;
    if (asks("/trailer")) return chunked + "0\r\na:" + endless;
    if (asks("/early"))
        return "HTTP/1.1 100 Continue\r\n\r\nHTTP/1.1 103 Early Hints\r\nLink: a\r\n\r\n" +
               LocalServer::Ok("late");
    return LocalServer::Ok(request);
}

struct HttpClientTest : testing::Test {
    LocalServer Server{Answer};
    TestWorld World;
    HttpClient &Client = World.Root().Add<HttpClient>();
    int Answers = 0;

    HttpAnswer Ask(HttpRequest request, bool post = false) {
        HttpAnswer answer;
        const auto keep = [&](const HttpAnswer &a) {
            answer = a;
            ++Answers;
        };
        const int before = Answers;
        post ? Client.Post(Client, request, keep) : Client.Get(Client, request, keep);
        EXPECT_EQ(Answers, before);
        WaitFor(before + 1);
        return answer;
    }
    void WaitFor(int answers) {
        Await([&] { return Answers >= answers; }, [this] { World.RunFrames(1); });
    }
};
} // namespace

TEST_F(HttpClientTest, SendsExactlyWhatItIsGiven) {
    const HttpAnswer answer =
        Ask({Server.Url + "/User/Result/?a=%20b", {{"Authorization", "Bearer t"}}, "{\"x\":1}"}, true);
    EXPECT_EQ(answer.Status, 200);
    EXPECT_THAT(answer.Body, testing::StartsWith("POST /User/Result/?a=%20b HTTP/1.1\r\n"));
    EXPECT_THAT(answer.Body, HasSubstr("Authorization: Bearer t\r\n"));
    EXPECT_THAT(answer.Body, testing::EndsWith("\r\n\r\n{\"x\":1}"));
    EXPECT_THAT(Ask({Server.Url}).Body, testing::StartsWith("GET / HTTP/1.1\r\n"));
}

TEST_F(HttpClientTest, TellsFailuresApart) {
    struct Case {
        std::string Url;
        int Status;
        bool Succeeded;
        std::string Error;
    };
    for (const Case &c : {Case{Server.Url + "/unchanged", 304, true, ""},
                          {Server.Url + "/missing", 404, false, ""},
                          {Server.Url + "/cut", 0, false, "partial"},
                          {Server.Url + "/garbage", 0, false, "bad"},
                          {Server.Url + "/large", 0, false, "limit"},
                          {Server.Url + "/announced", 0, false, "limit"},
                          {Server.Url + "/extension", 0, false, "overflow"},
                          {Server.Url + "/trailer", 0, false, "overflow"},
                          {Server.Url + "/early", 200, true, ""},
                          {Server.Url + "/silent", 0, false, "in time"},
                          {"http://127.0.0.1:1/", 0, false, "refused"},
                          {"ftp://host/", 0, false, "address"},
                          {Server.Url + "/ HTTP/1.1\r\nHost: x", 0, false, "address"}}) {
        HttpRequest request{c.Url};
        request.SizeLimit = 50000;
        if (c.Url.ends_with("/silent")) request.TimeLimit = 0.05;
        const HttpAnswer answer = Ask(request);
        EXPECT_EQ(answer.Status, c.Status) << c.Url;
        EXPECT_EQ(answer.Succeeded(), c.Succeeded) << c.Url;
        EXPECT_THAT(answer.Error, HasSubstr(c.Error)) << c.Url;
    }
    EXPECT_THAT(Ask({Server.Url, {{"Token", "a\r\nEvil: 1"}}}).Error, HasSubstr("line break"));
}

TEST_F(HttpClientTest, KeepsConnectionsAndNeverPostsTwice) {
    for (int i = 0; i < 5; ++i) EXPECT_TRUE(Ask({Server.Url}, i % 2).Succeeded());
    EXPECT_EQ(Server.Connections, 1);

    std::atomic<int> asked = 0;
    LocalServer moody([&](auto &) { return ++asked % 2 ? LocalServer::Ok("") : LocalServer::HangUp; });
    EXPECT_TRUE(Ask({moody.Url}).Succeeded());
    EXPECT_TRUE(Ask({moody.Url}).Succeeded()); // after it was hung up on and asked again
    EXPECT_EQ(asked, 3);
    EXPECT_FALSE(Ask({moody.Url}, true).Succeeded());
    EXPECT_EQ(asked, 4);
}

TEST_F(HttpClientTest, GoesOnWhereAServerSendsIt) {
    const auto moved = [](const std::string &location) {
        return "HTTP/1.1 302 Found\r\nContent-Length: 0\r\nLocation: " + location + "\r\n\r\n";
    };
    LocalServer host([&](const std::string &request) {
        const std::string path = request.substr(request.find('/'), request.find(" HTTP") - request.find('/'));
        if (path == "/old/there") return moved("/new/there?a=1");
        if (path == "/old/beside") return moved("there");
        if (path == "/old/above") return moved("../new/there?a=1");
        if (path == "/old/away") return moved(Server.Url + "/seen");
        if (path == "/old/circle") return moved("circle");
        return LocalServer::Ok(request);
    });
    const auto ask = [&](const char *path, bool post = false) {
        return Ask({host.Url + path, {{"Authorization", "Bearer t"}}}, post);
    };
    for (const char *path : {"/old/there", "/old/beside", "/old/above"})
        EXPECT_THAT(ask(path).Body, testing::AllOf(testing::StartsWith("GET /new/there?a=1 "),
                                                   HasSubstr("Authorization: Bearer t")));
    EXPECT_EQ(host.Connections, 1);
    EXPECT_THAT(ask("/old/away").Body,
                testing::AllOf(testing::StartsWith("GET /seen "), testing::Not(HasSubstr("Bearer")),
                               HasSubstr("Host: " + Server.Url.substr(7))));
    EXPECT_EQ(ask("/old/circle").Status, 302);
    EXPECT_EQ(ask("/old/there", true).Status, 302);

    const WebAddress safe = *WebAddress::Read("https://a.example/b/c", "http");
    EXPECT_EQ(safe.Follow("//d.example")->Server(), "https://d.example");
    EXPECT_FALSE(safe.Follow("http://a.example/b/c"));
}

TEST_F(HttpClientTest, AnswersNobodyWhoIsGone) {
    auto &owner = World.Root().Child("owner").Add<HttpClient>(); // any component will do
    for (int i = 0; i < 20; ++i) Client.Get(owner, {Server.Url}, [&](auto &) { ADD_FAILURE(); });
    for (int i = 0; i < 20; ++i) Client.Get(Client, {Server.Url}, [&](auto &) { ++Answers; });
    owner.Object().Destroy();
    WaitFor(20);
    Client.Get(Client, {Server.Url + "/silent"}, [&](auto &) { ADD_FAILURE(); }); // given up with the client
}

TEST_F(HttpClientTest, ADeadNameServerHoldsNobodyUp) {
    HttpRequest request{"http://dead.example/"};
    request.TimeLimit = 0.05;
    EXPECT_THAT(Ask(request).Error, HasSubstr("in time"));
    EXPECT_TRUE(Ask({"http://localhost" + Server.Url.substr(Server.Url.rfind(':'))}).Succeeded());
    Client.Destroy();
    World.RunFrames(1); // would wait for the server
    DeadServerAnswers.count_down();
}
