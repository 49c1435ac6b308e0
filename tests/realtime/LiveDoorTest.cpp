#include "server/live/LiveDoor.h"
#include "realtime/LivePair.h"
#include <boost/asio.hpp>
#include <thread>

using Engine::PeerLine;
using OrdovaNetwork::V2ClientRpcCode;
using OrdovaNetwork::V2ServerRpcCode;

namespace {
struct LiveDoorTest : testing::Test { // real sockets; the server has a thread of its own
    LiveHouseOfTwo House;
    boost::asio::io_context Context;
    std::optional<OrdovaServer::LiveDoor> Door{std::in_place, Context, House};
    std::thread Thread{[this] { Context.run(); }};

    ~LiveDoorTest() override {
        Context.stop();
        Thread.join();
    }
    struct Client {
        std::unique_ptr<PeerLine> Line;
        std::deque<PeerLine::News> Heard{};

        PeerLine::News Next() { // waits; an end by nobody after ten seconds
            for (int i = 0; i < 10'000 && Heard.empty(); ++i) {
                for (auto &news : Line->Take()) Heard.push_back(std::move(news));
                if (Heard.empty()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
            }
            if (Heard.empty()) return {PeerLine::News::IsEnd};
            const PeerLine::News news = std::move(Heard.front());
            Heard.pop_front();
            return news;
        }
    };
    Client Open(const char *application = "OrdovaGameServer1") {
        return {PeerLine::Open("127.0.0.1", Door->Port(), application)};
    }
};
} // namespace

TEST_F(LiveDoorTest, MessagesGoBothWays) {
    Client ann = Open();
    ann.Line->Send(MakeMessage(V2ServerRpcCode::Auth,
                               OrdovaService::TokenGenerator("").GenerateSha1("Ann"))); // before it is open
    ASSERT_EQ(ann.Next().Kind, PeerLine::News::IsOpen);
    EXPECT_EQ(ann.Next().Message.Write(),
              MakeMessage(V2ClientRpcCode::Auth, OrdovaNetwork::V2AuthCode::AuthPassed).Write());
}

TEST_F(LiveDoorTest, AnEndIsTold) {
    EXPECT_EQ(Open("Chess").Next().Why, PeerLine::End::Unreachable);

    Client liar = Open();
    ASSERT_EQ(liar.Next().Kind, PeerLine::News::IsOpen);
    liar.Line->Send({77, {}});
    EXPECT_EQ(liar.Next().Why, PeerLine::End::ByServer);

    Client bob = Open();
    ASSERT_EQ(bob.Next().Kind, PeerLine::News::IsOpen);
    boost::asio::post(Context, [this] { Door.reset(); });
    EXPECT_EQ(bob.Next().Why, PeerLine::End::Lost);
}
