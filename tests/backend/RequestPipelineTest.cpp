#include "backend/WebApiConnection.h"
#include "engine/net/HttpClient.h"
#include "engine/storage/PreferenceStore.h"
#include "support/Await.h"
#include "support/LocalServer.h"
#include "support/TestWorld.h"
#include <filesystem>
#include <gmock/gmock.h>
using namespace Ordova;
using namespace OrdovaService;
using testing::HasSubstr;

namespace {
struct Guess {
    int Number = 0;
    static void List(Engine::RecordFields &fields) { fields.Add<&Guess::Number>(); }
};
constexpr Call<Guess, std::string> Echo{"test/echo/"};

// What the path asks for; otherwise the request itself.
std::string Answer(const std::string &request) {
    const auto asks = [&](const char *path) { return request.find(path) < request.find('\r'); };
    if (asks("silent")) return "";
    if (asks("broken")) return "HTTP/1.1 500 Oops\r\nContent-Length: 0\r\n\r\n";
    if (asks("refusal")) return LocalServer::Ok(R"({"Status":6})");
    if (asks("bare")) return LocalServer::Ok("{}");
    if (asks("nothing")) return LocalServer::Ok("null");
    if (asks("endless")) return LocalServer::Ok("{\"Data\":\"" + std::string(1 << 20, 'x') + "\"}");
    if (asks("garbage")) return LocalServer::Ok(R"({"Data":{"Token":"secret")");
    return LocalServer::Ok(Engine::WriteJson(ResponseResult<std::string>{request, ResponseCode::Success}));
}

struct RequestPipelineTest : testing::Test {
    LocalServer Server{Answer};
    TestWorld World;
    Engine::HttpClient &Http = World.Root().Add<Engine::HttpClient>();
    Engine::PreferenceStore Store{std::filesystem::temp_directory_path() / "no such folder" / "store"};
    WebApiConnection *Connection = nullptr;
    std::vector<std::string> Exceptions;

    RequestPipelineTest() {
        World.Provide(Store);
        Connection = &World.Root().Child("WebConnection").Add<WebApiConnection>();
        Connection->Config.Host = Server.Url + "/";
        Pipeline().OnException.Add([this](const std::string &why) { Exceptions.push_back(why); });
    }
    RequestPipeline &Pipeline() { return World.Get<RequestPipeline>(); }
    // Time stands still meanwhile.
    template <class T>
    ResponseResult<T> Ask(const Call<Guess, T> &call, Guess request = {}) {
        std::vector<ResponseResult<T>> answers;
        Connection->Post(call, request, Connection, [&](const auto &answer) { answers.push_back(answer); });
        EXPECT_TRUE(answers.empty());
        Wait();
        EXPECT_EQ(answers.size(), 1u);
        return answers.at(0);
    }
    void Wait() { // for all answers
        Await([this] { return !Pipeline().IsWaiting(); }, [this] { World.Frame(0); });
    }
};
} // namespace

TEST_F(RequestPipelineTest, SendsRecordsWithTokenAndId) {
    const auto first = Ask(Echo, {7});
    EXPECT_EQ(first.Status, ResponseCode::Success);
    EXPECT_THAT(first.Data, testing::StartsWith("POST /api/test/echo/ HTTP/1.1\r\n"));
    EXPECT_THAT(first.Data, testing::EndsWith("\r\n\r\n{\"Number\":7}"));
    EXPECT_THAT(first.Data, HasSubstr("X-Request-Id: "));
    EXPECT_THAT(first.Data, testing::Not(HasSubstr("Authorization")));
    Pipeline().Token = "abc";
    EXPECT_THAT(Ask(Echo).Data, HasSubstr("Authorization: Bearer abc\r\n"));
}

TEST_F(RequestPipelineTest, AnswersEachRequestOnceWhateverHappens) {
    struct Case {
        const char *Path;
        ResponseCode Status;
        size_t Failures;
    };
    for (const Case &c : {Case{"broken", ResponseCode::Fail, 1},
                          {"refusal", ResponseCode::ClientOutDated, 0},
                          {"bare", ResponseCode::Success, 0},
                          {"nothing", ResponseCode::Fail, 1},
                          {"endless", ResponseCode::Fail, 1},
                          {"garbage", ResponseCode::Fail, 1}}) {
        Exceptions.clear();
        EXPECT_EQ(Ask(Call<Guess, std::string>{c.Path}).Status, c.Status) << c.Path;
        EXPECT_EQ(Exceptions.size(), c.Failures) << c.Path;
    }
}

// It may have been carried out.
TEST_F(RequestPipelineTest, SendsADealOnceUnlessTheBackendKnowsRepeats) {
    int doubts = 0;
    Pipeline().OnDoubt.Add([&] { ++doubts; });
    for (const char *path : {"broken", "bare"}) {
        Exceptions.clear();
        EXPECT_EQ(Ask(Deal<Guess, std::string>(path)).Status, ResponseCode::Fail) << path;
        EXPECT_EQ(Exceptions.size(), 1u) << path;
    }
    EXPECT_EQ(doubts, 2);
    EXPECT_EQ(Ask(PlainDeal<Guess, std::string>("bare")).Status, ResponseCode::Success);
}

TEST_F(RequestPipelineTest, GivesUpInTime) {
    int answers = 0;
    Connection->Post(Call<Guess, int>{"silent"}, {}, Connection, [&](const auto &answer) {
        EXPECT_EQ(answer.Status, ResponseCode::Fail);
        ++answers;
    });
    World.Run(RequestPipeline::TimeLimit - 1);
    EXPECT_EQ(answers, 0);
    World.Run(100);
    EXPECT_EQ(answers, 1);
}

TEST_F(RequestPipelineTest, AnHandlerThatThrowsIsNotCalledAgain) {
    World.ErrorsExpected = true;
    int calls = 0;
    Connection->Post(Echo, {}, Connection, [&](const auto &) {
        ++calls;
        throw std::runtime_error("a fault of the caller");
    });
    Wait();
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(World.Errors.size(), 1u);
    EXPECT_TRUE(Exceptions.empty());
}

TEST_F(RequestPipelineTest, ForgetsWhoIsGone) {
    auto &asker = World.Root().Child("Asker").Add<VantikBehaviour>();
    Connection->Post(Echo, {}, &asker, [](const auto &) { ADD_FAILURE(); });
    asker.gameObject().Destroy();
    Wait();
}

TEST_F(RequestPipelineTest, KeepsSecretsOutOfTheLog) {
    std::string log;
    const auto before = Engine::SetLogSink([&](auto, std::string_view line) { log += line; });
    Pipeline().Token = "secret";
    for (const char *path : {"garbage", "broken"}) Ask(Call<Guess, std::string>{path});
    Engine::SetLogSink(before);
    EXPECT_THAT(log, HasSubstr("garbage"));
    for (const std::string &text : Exceptions) log += text;
    EXPECT_THAT(log, testing::Not(HasSubstr("secret")));
}
